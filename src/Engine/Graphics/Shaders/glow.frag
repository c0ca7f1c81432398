// One step down to a smaller picture, or up again.
in vec2 uv;
out vec4 pixel;

layout(std140) uniform Glow
{
    vec4 texel;             // of the source; z: how far the glow spreads
    vec4 threshold;
};

uniform sampler2D scene;

void main()
{
    vec2 d = texel.xy;
    vec3 sum = texture(scene, uv + vec2(-d.x, -d.y)).rgb + texture(scene, uv + vec2(d.x, -d.y)).rgb
        + texture(scene, uv + vec2(-d.x, d.y)).rgb + texture(scene, uv + vec2(d.x, d.y)).rgb;
    vec3 color = sum * 0.25;
#ifdef FIRST_STEP
    color = min(color, vec3(40.0));
    float brightness = max(color.r, max(color.g, color.b)), knee = threshold.x * 0.5 + 1e-5;
    float soft = clamp(brightness - threshold.x + knee, 0.0, 2.0 * knee);
    color *= max(soft * soft / (4.0 * knee), brightness - threshold.x) / max(brightness, 1e-4);
#endif
#ifdef TRANSLUCENT
    pixel = vec4(color, texel.z);
#else
    pixel = vec4(color, 1.0);
#endif
}
