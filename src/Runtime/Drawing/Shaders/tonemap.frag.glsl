in vec2 uv;
out vec4 color;
uniform sampler2D hdr;

void main() {
    vec4 scene = texture(hdr, uv);
    vec3 x = scene.rgb * 0.62;
    x = clamp((x * (2.51 * x + 0.03)) / (x * (2.43 * x + 0.59) + 0.14), 0.0, 1.0);
    x = mix(vec3(dot(x, vec3(0.2126, 0.7152, 0.0722))), x, 1.20);
    x *= 1.0 - 0.35 * pow(length(uv - 0.5) * 1.25, 3.0); // Darker corners.
    color = vec4(pow(max(x, 0.0), vec3(1.0 / 2.2)), scene.a);
}
