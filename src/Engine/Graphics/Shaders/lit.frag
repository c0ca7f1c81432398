layout(std140) uniform MaterialValues
{
    vec4 surface;           // metallic, smoothness, normal strength, strength of the detail normals
    vec4 emission;          // w: alpha below which nothing is drawn
    vec4 basePlacement;     // scale and offset of the coordinates
    vec4 detailPlacement;
};

#ifdef BASE_MAP
uniform sampler2D _BaseMap;
#endif
#ifdef GLOSS_MAP
uniform sampler2D _MetallicGlossMap;
#endif
#ifdef EMISSION_MAP
uniform sampler2D _EmissionMap;
#endif
#ifdef NORMAL_MAP
uniform sampler2D _BumpMap;
in vec4 worldTangent;
#endif
#ifdef DETAIL_MAP
uniform sampler2D _DetailAlbedoMap;
#endif
#ifdef DETAIL_NORMAL
uniform sampler2D _DetailNormalMap;
#endif

void main()
{
    vec2 uv = textureUv * basePlacement.xy + basePlacement.zw;
    vec2 detailUv = textureUv * detailPlacement.xy + detailPlacement.zw;
    vec4 base = color;
#ifdef BASE_MAP
    base *= texture(_BaseMap, uv);
#endif
#ifdef ALPHA_CLIP
    if (base.a < emission.w) discard;
#endif
#ifdef DETAIL_MAP
    base.rgb *= texture(_DetailAlbedoMap, detailUv).rgb * 2.0;
#endif

    Surface s;
    s.albedo = base.rgb;
    s.metallic = surface.x;
    s.smoothness = surface.y;
    s.occlusion = 1.0;
#ifdef GLOSS_MAP
    vec4 gloss = texture(_MetallicGlossMap, uv);
    s.metallic = gloss.r;
    s.smoothness *= gloss.a;
#endif
    s.emission = emission.rgb;
#ifdef EMISSION_MAP
    s.emission *= texture(_EmissionMap, uv).rgb;
#endif

    s.normal = normalize(worldNormal);
#ifdef NORMAL_MAP
    vec3 bump = vec3((texture(_BumpMap, uv).xy * 2.0 - 1.0) * surface.z, 1.0);
#ifdef DETAIL_NORMAL
    bump.xy += (texture(_DetailNormalMap, detailUv).xy * 2.0 - 1.0) * surface.w;
#endif
    vec3 tangent = normalize(worldTangent.xyz - s.normal * dot(s.normal, worldTangent.xyz));
    vec3 across = cross(s.normal, tangent) * worldTangent.w;
    s.normal = normalize(tangent * bump.x + across * bump.y + s.normal);
#endif

    vec3 reflected;
    vec3 result = lightUp(s, reflected);
#ifdef PREMULTIPLY
    // What the surface reflects stays however thin it is.
    pixel = vec4(withFog(result * base.a + reflected, worldPosition), base.a);
#elif defined(TRANSLUCENT)
    pixel = vec4(withFog(result + reflected, worldPosition), base.a);
#else
    pixel = vec4(withFog(result + reflected, worldPosition), 1.0);
#endif
}
