// Shared by all surfaces. Everything here is linear light; directions and positions are in the world.

layout(std140) uniform Frame
{
    mat4 viewProjection;
    vec4 cameraPosition;
    vec4 cameraForward;
    vec4 sunDirection;      // towards the sun; w: strength of its shadows
    vec4 sunColor;
    vec4 ambientSky;
    vec4 ambientEquator;
    vec4 ambientGround;
    vec4 fogColor;
    vec4 fogRange;          // start, 1 / (end - start), real time in seconds, 1 with fog
    vec4 cookieU;           // world position to the cookie's coordinates
    vec4 cookieV;
    vec4 shadowRange;       // where shadows end, 1 / width of their fading, map texel, normal bias
    vec4 cascadeEnds;
    vec4 cascadeTexels;     // metres a texel
    mat4 cascades[4];
};

float viewDepth(vec3 position)
{
    return dot(position - cameraPosition.xyz, cameraForward.xyz);
}

vec3 withFog(vec3 color, vec3 position)
{
    float amount = clamp((viewDepth(position) - fogRange.x) * fogRange.y, 0.0, 1.0) * fogRange.w;
    return mix(color, fogColor.rgb, amount);
}
