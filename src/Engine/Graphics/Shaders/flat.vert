// The interface: pixels of the screen, y up.
layout(std140) uniform Flat
{
    vec4 screen;            // 2 / width, 2 / height
};

layout(location = 0) in vec2 position;
layout(location = 1) in vec2 uv;
layout(location = 2) in vec4 color;
layout(location = 3) in uint unit;

out vec2 textureUv;
out vec4 tint;
flat out uint picture;

void main()
{
    textureUv = uv;
    tint = color;
    picture = unit;
    gl_Position = vec4(position * screen.xy - 1.0, 0.0, 1.0);
}
