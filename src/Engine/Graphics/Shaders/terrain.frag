// Ground painted by a colour map, with the grain of four layers: grass, dirt, rock and sand.
layout(std140) uniform MaterialValues
{
    vec4 layerSize;         // metres a repetition
    vec4 layerTint;         // how much of its own colour a layer brings
    vec4 layerSmooth;
    vec4 strengths;         // normals, depth of the blending, brightness, sea level
    vec4 layerMean[4];      // linear; w: 1 where the layer has a picture
    vec4 basePlacement;
    vec4 grainScale;        // repetitions a metre
};

uniform sampler2D _BaseMap;
uniform sampler2D _ControlMap;
#ifdef GRAIN_MAP
uniform sampler2D _Grain;     // lightness of the four layers, 0.5 is even
#endif
#ifdef LAYER_MAPS
uniform sampler2D _Layer0;
uniform sampler2D _Layer1;
uniform sampler2D _Layer2;
uniform sampler2D _Layer3;
#endif
#ifdef LAYER_NORMALS
uniform sampler2D _Normal0;
uniform sampler2D _Normal1;
uniform sampler2D _Normal2;
uniform sampler2D _Normal3;
#endif

void main()
{
    vec2 uv = textureUv * basePlacement.xy + basePlacement.zw;
    vec3 painted = texture(_BaseMap, uv).rgb * color.rgb;
    vec4 weights = texture(_ControlMap, uv);
    weights /= max(dot(weights, vec4(1.0)), 1e-3);

#ifdef LAYER_MAPS
    vec3 layer0 = layerMean[0].rgb, layer1 = layerMean[1].rgb, layer2 = layerMean[2].rgb, layer3 = layerMean[3].rgb;
    vec2 ground = worldPosition.xz;
    layer0 = mix(layer0, texture(_Layer0, ground / layerSize.x).rgb, layerMean[0].w);
    layer1 = mix(layer1, texture(_Layer1, ground / layerSize.y).rgb, layerMean[1].w);
    layer2 = mix(layer2, texture(_Layer2, ground / layerSize.z).rgb, layerMean[2].w);
    layer3 = mix(layer3, texture(_Layer3, ground / layerSize.w).rgb, layerMean[3].w);

    // Where two layers meet the brighter grains of one lie on top of the other.
    vec4 height = vec4(dot(layer0, vec3(0.33)), dot(layer1, vec3(0.33)), dot(layer2, vec3(0.33)), dot(layer3, vec3(0.33))) + weights;
    float top = max(max(height.x, height.y), max(height.z, height.w)) - strengths.y;
    weights *= max(height - top, 0.0) + 1e-4;
    weights /= dot(weights, vec4(1.0));
    vec3 own = layer0 * weights.x + layer1 * weights.y + layer2 * weights.z + layer3 * weights.w;
#endif

    vec3 mean = layerMean[0].rgb * weights.x + layerMean[1].rgb * weights.y + layerMean[2].rgb * weights.z + layerMean[3].rgb * weights.w;
#ifdef LAYER_MAPS
    painted *= own / max(mean, vec3(0.01));
    mean = own;
#endif

    Surface s;
    s.albedo = mix(painted, mean, dot(weights, layerTint) * 0.5) * strengths.z;
#ifdef GRAIN_MAP
    // From above, but from the side where it is steep. At the border the side has no weight yet, so its mip level may be wrong there.
    vec3 place = worldPosition * grainScale.x, steep = abs(worldNormal);
    vec2 first = place.xz, second = steep.x > steep.z ? place.zy : place.xy;
    bool isSea = worldPosition.y < strengths.w;
    if (isSea)
    {
        // The sand's ripples twice, swaying and running through each other: seen through the sea they are its waves.
        float time = fogRange.z;
        vec2 sway = 0.02 * sin(place.zx * vec2(5.0, 7.0) + time * vec2(0.5, 0.37));
        first = place.xz * 0.55 + sway + time * vec2(0.006, 0.018);
        second = place.zx * vec2(-0.4, 0.4) - sway + time * vec2(0.014, -0.009);
    }
    vec4 grain = texture(_Grain, first);
    if (isSea || steep.y < 0.8)
    {
        vec4 other = texture(_Grain, second);
        grain = isSea ? vec4(grain.a + other.a - 0.5) : mix(other, grain, smoothstep(0.6, 0.8, steep.y));
    }
    s.albedo *= dot(grain, weights) * 2.0;
#endif
    s.metallic = 0.0;
    s.smoothness = dot(weights, layerSmooth);
    s.emission = vec3(0.0);
    s.occlusion = 1.0;
    s.normal = normalize(worldNormal);
#ifdef LAYER_NORMALS
    vec2 bump = (texture(_Normal0, ground / layerSize.x).xy * weights.x + texture(_Normal1, ground / layerSize.y).xy * weights.y
        + texture(_Normal2, ground / layerSize.z).xy * weights.z + texture(_Normal3, ground / layerSize.w).xy * weights.w) * 2.0 - 1.0;
    s.normal = normalize(s.normal + vec3(bump.x, 0.0, bump.y) * strengths.x);
#endif

    // Wet and darker at the water's edge; farther out the bed is painted as it shows through the sea.
    float aboveSea = worldPosition.y - strengths.w;
    float wet = clamp(1.0 - aboveSea * 2.5, 0.0, 1.0) * clamp(1.0 + aboveSea * 9.0, 0.0, 1.0) * step(-1e5, strengths.w);
    s.albedo *= 1.0 - 0.3 * wet;
    s.smoothness = mix(s.smoothness, 0.6, wet * 0.7);

    vec3 reflected;
    vec3 result = lightUp(s, reflected);
    pixel = vec4(withFog(result + reflected, worldPosition), 1.0);
}
