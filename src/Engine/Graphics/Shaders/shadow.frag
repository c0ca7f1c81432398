in vec2 textureUv;
#ifdef ALPHA_CLIP
uniform sampler2D _BaseMap;
#endif

void main()
{
#ifdef ALPHA_CLIP
    if (texture(_BaseMap, textureUv).a < 0.5) discard;
#endif
}
