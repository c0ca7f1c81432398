in vec2 textureUv;
in vec4 tint;
flat in uint picture;
out vec4 pixel;

uniform sampler2D page0;
#ifdef MORE_PAGES
uniform sampler2D page1;
uniform sampler2D page2;
uniform sampler2D page3;
#endif
#ifdef OWN_PICTURES
uniform sampler2D decoded;
uniform sampler2D plain;

// The card made linear light of it; the interface blends colours as they are stored.
vec4 encoded(vec4 c)
{
    return vec4(mix(c.rgb * 12.92, 1.055 * pow(c.rgb, vec3(1.0 / 2.4)) - 0.055, step(0.0031308, c.rgb)), c.a);
}
#endif

vec4 sampled()
{
#ifdef OWN_PICTURES
    if (picture == 4u) return encoded(texture(decoded, textureUv));
    if (picture == 5u) return texture(plain, textureUv);
#endif
#ifdef MORE_PAGES
    if (picture == 1u) return texture(page1, textureUv);
    if (picture == 2u) return texture(page2, textureUv);
    if (picture == 3u) return texture(page3, textureUv);
#endif
    return texture(page0, textureUv);
}

void main()
{
    pixel = sampled() * tint;
}
