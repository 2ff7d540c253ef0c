// One element: a quad with everything that its look needs. Lengths are pixels of the canvas, from its top left corner.
layout(location = 0) in vec4 place;
layout(location = 1) in vec4 axes;
layout(location = 2) in vec4 cornersIn;
layout(location = 3) in vec4 edgeIn;
layout(location = 4) in vec4 source;
layout(location = 5) in vec4 kindIn;
layout(location = 6) in vec4 topIn;
layout(location = 7) in vec4 bottomIn;
layout(location = 8) in vec4 lineIn;
layout(location = 9) in vec4 lineBottomIn;
uniform mat4 view;
out vec2 p, uv, at;
flat out vec2 size;
flat out vec4 corners, edge, kind, top, bottom, line, lineBottom;

void main() {
    vec2 corner = vec2(gl_VertexID & 1, gl_VertexID >> 1) * 2.0 - 1.0;
    size = place.zw; corners = cornersIn; edge = edgeIn; kind = kindIn;
    top = topIn; bottom = bottomIn; line = lineIn; lineBottom = lineBottomIn;
    p = corner * (size + (kind.x == 1.0 ? 0.0 : edge.y + 1.0)); // Room for smooth edges and shadows.
    uv = source.xy + (p / size * 0.5 + 0.5) * source.zw;
    at = place.xy + axes.xy * p.x + axes.zw * p.y;
    gl_Position = view * vec4(at, 0, 1);
}
