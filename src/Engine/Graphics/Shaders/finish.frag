// From light to the colours of the screen.
in vec2 uv;
out vec4 pixel;

layout(std140) uniform Finish
{
    vec4 exposure;          // factor, strength of the glow, 1 / lookup size, strength of the dithering
    vec4 glowTint;
    vec4 vignette;          // colour; w: strength
    vec4 vignetteShape;     // how steeply it darkens
};

uniform sampler2D scene;
uniform sampler2D glow;
#ifdef GRADING
uniform sampler3D grading;
#endif

void main()
{
    vec4 source = texture(scene, uv);
    vec3 light = max(source.rgb, vec3(0.0));
#ifdef GLOW
    light += texture(glow, uv).rgb * glowTint.rgb * exposure.y;
#endif
#ifdef VIGNETTE
    vec2 d = (uv - 0.5) * vignette.w;
    light *= mix(vignette.rgb, vec3(1.0), pow(clamp(1.0 - dot(d, d), 0.0, 1.0), vignetteShape.x));
#endif
    light *= exposure.x;

#ifdef GRADING
    // The table is addressed so that dark colours have most of its room.
    vec3 place = sqrt(light / (1.0 + light));
    vec3 shown = texture(grading, place * (1.0 - exposure.z) + 0.5 * exposure.z).rgb;
#else
    vec3 shown = mix(light * 12.92, 1.055 * pow(light, vec3(1.0 / 2.4)) - 0.055, step(0.0031308, light));
#endif
    float noise = fract(52.9829189 * fract(dot(gl_FragCoord.xy, vec2(0.06711056, 0.00583715)))) - 0.5;
    pixel = vec4(shown + noise * exposure.w, source.a);
}
