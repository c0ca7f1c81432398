in vec2 textureUv;
in vec4 tint;
out vec4 pixel;

uniform sampler2D picture;

void main()
{
    vec4 sampled = texture(picture, textureUv);
#ifdef DECODED
    // The card made linear light of it; the interface blends colours as they are stored.
    sampled.rgb = mix(sampled.rgb * 12.92, 1.055 * pow(sampled.rgb, vec3(1.0 / 2.4)) - 0.055, step(0.0031308, sampled.rgb));
#endif
    pixel = sampled * tint;
}
