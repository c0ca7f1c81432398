layout(std140) uniform MaterialValues
{
    vec4 surface;
    vec4 emission;          // w: alpha below which nothing is drawn
    vec4 basePlacement;
    vec4 detailPlacement;
};

#ifdef BASE_MAP
uniform sampler2D _BaseMap;
#endif

in vec3 worldPosition;
in vec3 worldNormal;
in vec2 textureUv;
flat in vec4 color;
flat in uvec2 lights;

out vec4 pixel;

void main()
{
    vec4 base = color;
#ifdef BASE_MAP
    base *= texture(_BaseMap, textureUv * basePlacement.xy + basePlacement.zw);
#endif
#ifdef SOFT_EDGES
    // A cloud: thin where the eye only grazes it, a little lighter on the sun's side.
    vec3 outwards = normalize(worldNormal);
    float facing = abs(dot(outwards, normalize(cameraPosition.xyz - worldPosition)));
    base.a *= smoothstep(0.35, 1.0, facing);
    base.rgb *= 1.0 + 0.18 * dot(outwards, sunDirection.xyz);
#endif
#ifdef ALPHA_CLIP
    if (base.a < emission.w) discard;
#endif
#ifndef TRANSLUCENT
    base.a = 1.0;
#endif
#ifndef NO_FOG
    base.rgb = withFog(base.rgb, worldPosition);
#endif
    pixel = base;
}
