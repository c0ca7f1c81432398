// One vertex of an instanced mesh.
layout(location = 0) in vec3 position;
layout(location = 1) in vec4 normal;
layout(location = 2) in vec2 uv;
layout(location = 3) in vec4 tangent;

// The instance: rows of its placement, its colour, the lights that reach it.
layout(location = 8) in vec4 row0;
layout(location = 9) in vec4 row1;
layout(location = 10) in vec4 row2;
layout(location = 11) in vec4 instanceColor;
layout(location = 12) in uvec2 instanceLights;

out vec3 worldPosition;
out vec3 worldNormal;
out vec2 textureUv;
flat out vec4 color;
flat out uvec2 lights;
#ifdef NORMAL_MAP
out vec4 worldTangent;
#endif

void main()
{
    vec4 local = vec4(position, 1.0);
    worldPosition = vec3(dot(row0, local), dot(row1, local), dot(row2, local));

    // The inverse transpose but for its length; the sign counts for mirrored things.
    vec3 x = cross(row1.xyz, row2.xyz), y = cross(row2.xyz, row0.xyz), z = cross(row0.xyz, row1.xyz);
    float side = dot(row0.xyz, x) < 0.0 ? -1.0 : 1.0;
    worldNormal = normalize(vec3(dot(x, normal.xyz), dot(y, normal.xyz), dot(z, normal.xyz)) * side);
#ifdef NORMAL_MAP
    worldTangent = vec4(normalize(vec3(dot(row0.xyz, tangent.xyz), dot(row1.xyz, tangent.xyz), dot(row2.xyz, tangent.xyz))), tangent.w * side);
#endif
    textureUv = uv;
    color = instanceColor;
    lights = instanceLights;
    gl_Position = viewProjection * vec4(worldPosition, 1.0);
}
