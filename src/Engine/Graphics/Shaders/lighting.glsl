// How a surface answers to the sun, to lamps and to the sky.
in vec3 worldPosition;
in vec3 worldNormal;
in vec2 textureUv;
flat in vec4 color;
flat in uvec2 lights;       // x: a bit for each lamp; y: bit 0 the sun, bit 1 receives shadows

out vec4 pixel;

struct Lamp
{
    vec4 position;          // w: 1 / range, 0 for a light that shines everywhere alike
    vec4 color;             // w: layer of its shadow map, -1 without
    vec4 direction;         // of a spot, away from it; w: 0 for a point light
    vec4 cone;              // scale and offset of the cosine
};

layout(std140) uniform Lamps
{
    ivec4 lampCount;
    Lamp lamps[32];
    mat4 spotShadows[4];
};

struct Surface
{
    vec3 albedo;
    vec3 normal;
    vec3 emission;
    float metallic;
    float smoothness;
    float occlusion;
};

#ifdef SUN_SHADOWS
uniform sampler2DArrayShadow sunShadowMap;

float sunlightAt(vec3 position, vec3 normal)
{
    float depth = viewDepth(position);
    if (depth >= shadowRange.x) return 1.0;
    int cascade = int(dot(vec4(greaterThan(vec4(depth), cascadeEnds)), vec4(1.0)));
    vec3 moved = position + normal * (cascadeTexels[cascade] * shadowRange.w);
    vec3 p = (cascades[cascade] * vec4(moved, 1.0)).xyz;
#ifdef SOFT_SHADOWS
    // Nine lookups, each of them blended over four texels.
    float lit = 0.0, texel = shadowRange.z * 1.25;
    for (int y = -1; y <= 1; y++)
        for (int x = -1; x <= 1; x++)
            lit += texture(sunShadowMap, vec4(p.xy + vec2(x, y) * texel, cascade, p.z)) * float((2 - abs(x)) * (2 - abs(y)));
    lit /= 16.0;
#else
    float lit = texture(sunShadowMap, vec4(p.xy, cascade, p.z));
#endif
    float fade = clamp((shadowRange.x - depth) * shadowRange.y, 0.0, 1.0);
    return 1.0 - (1.0 - lit) * fade * sunDirection.w;
}
#endif

#ifdef COOKIE
uniform sampler2D sunCookie;
#endif

#ifdef SPOTS
uniform sampler2DArrayShadow spotShadowMap;
#endif

vec3 ambientTowards(vec3 direction)
{
    return mix(ambientEquator.rgb, direction.y > 0.0 ? ambientSky.rgb : ambientGround.rgb, abs(direction.y));
}

// What a mirror would see: the haze at the horizon, the sky above, the ground below; blurred with roughness.
vec3 reflectedSky(vec3 direction, float roughness)
{
    float up = direction.y, blur = mix(0.04, 0.9, roughness);
    vec3 horizon = mix(ambientEquator.rgb, fogColor.rgb, fogRange.w * (1.0 - 0.5 * roughness));
    vec3 sky = mix(horizon, ambientSky.rgb * 1.1, smoothstep(0.0, 0.6, up));
    return mix(ambientGround.rgb * 0.8, sky, smoothstep(-blur, blur, up));
}

vec3 shine(vec3 lightDirection, vec3 normal, vec3 view, vec3 diffuse, vec3 specular, float roughness)
{
    float towards = clamp(dot(normal, lightDirection), 0.0, 1.0);
    vec3 result = diffuse;
#ifdef HIGHLIGHTS
    vec3 between = normalize(lightDirection + view);
    float nh = clamp(dot(normal, between), 0.0, 1.0), vh = clamp(dot(view, between), 0.0, 1.0);
    float nv = abs(dot(normal, view)) + 1e-4;
    float a2 = roughness * roughness, d = nh * nh * (a2 - 1.0) + 1.0;
    float spread = a2 / (d * d), visible = 0.25 / (mix(2.0 * towards * nv, towards + nv, roughness) * 0.5 + 1e-4);
    vec3 fresnel = specular + (1.0 - specular) * pow(1.0 - vh, 5.0);
    result += fresnel * min(spread * visible, 60.0);
#endif
    return result * towards;
}

vec3 lightUp(Surface s, out vec3 reflected)
{
    vec3 view = normalize(cameraPosition.xyz - worldPosition);
    float roughness = max((1.0 - s.smoothness) * (1.0 - s.smoothness), 0.004);
    vec3 diffuse = s.albedo * (1.0 - s.metallic) * 0.96, specular = mix(vec3(0.04), s.albedo, s.metallic);
    vec3 result = diffuse * ambientTowards(s.normal) * s.occlusion;

    float nv = clamp(dot(s.normal, view), 0.0, 1.0);
    vec3 edge = specular + (max(vec3(s.smoothness), specular) - specular) * pow(1.0 - nv, 5.0);
#ifdef REFLECTIONS
    // A ripple may not mirror what lies behind its own surface.
    vec3 mirrored = reflect(-view, s.normal), flatNormal = normalize(worldNormal);
    mirrored = normalize(mirrored - flatNormal * (2.0 * min(dot(mirrored, flatNormal), 0.0)));
    reflected = reflectedSky(mirrored, roughness) * edge * s.occlusion / (roughness * roughness + 1.0);
#else
    reflected = ambientTowards(s.normal) * specular * s.occlusion;
#endif

    if ((lights.y & 1u) != 0u)
    {
        float lit = 1.0;
#ifdef SUN_SHADOWS
        if ((lights.y & 2u) != 0u && dot(s.normal, sunDirection.xyz) > 0.0) lit = sunlightAt(worldPosition, worldNormal);
#endif
#ifdef COOKIE
        vec4 place = vec4(worldPosition, 1.0);
        lit *= texture(sunCookie, vec2(dot(cookieU, place), dot(cookieV, place))).r;
#endif
        result += shine(sunDirection.xyz, s.normal, view, diffuse, specular, roughness) * sunColor.rgb * lit;
    }

#ifdef LAMPS
    // Ends with the last lamp that reaches this thing.
    for (int i = 0; i < lampCount.x && (lights.x >> uint(i)) != 0u; i++)
    {
        if ((lights.x & (1u << uint(i))) == 0u) continue;
        Lamp lamp = lamps[i];
        vec3 direction = -lamp.direction.xyz;
        float strength = 1.0;
        if (lamp.position.w > 0.0)
        {
            vec3 way = lamp.position.xyz - worldPosition;
            float square = dot(way, way), share = square * lamp.position.w * lamp.position.w;
            float window = clamp(1.0 - share * share, 0.0, 1.0);
            strength = window * window / max(square, 0.01);
            direction = way * inversesqrt(max(square, 1e-6));
        }
#ifdef SPOTS
        if (lamp.direction.w > 0.0)
        {
            float cone = clamp(dot(-direction, lamp.direction.xyz) * lamp.cone.x + lamp.cone.y, 0.0, 1.0);
            strength *= cone * cone;
            if (lamp.color.w >= 0.0 && strength > 0.0)
            {
                vec4 p = spotShadows[int(lamp.color.w)] * vec4(worldPosition + worldNormal * 0.03, 1.0);
                p.xyz /= p.w;
                float lit = 0.0;
                for (int tap = 0; tap < 4; tap++)
                    lit += texture(spotShadowMap, vec4(p.xy + (vec2(tap & 1, tap >> 1) - 0.5) * 0.0015, lamp.color.w, p.z));
                strength *= lit * 0.25;
            }
        }
#endif
        if (strength > 0.0) result += shine(direction, s.normal, view, diffuse, specular, roughness) * lamp.color.rgb * strength;
    }
#endif
    return result + s.emission;
}
