// Depth only. Things in front of the map's near side are pressed onto it by depth clamping.
layout(location = 0) in vec3 position;
layout(location = 2) in vec2 uv;
layout(location = 8) in vec4 row0;
layout(location = 9) in vec4 row1;
layout(location = 10) in vec4 row2;

out vec2 textureUv;

void main()
{
    vec4 local = vec4(position, 1.0);
    textureUv = uv;
    gl_Position = viewProjection * vec4(dot(row0, local), dot(row1, local), dot(row2, local), 1.0);
}
