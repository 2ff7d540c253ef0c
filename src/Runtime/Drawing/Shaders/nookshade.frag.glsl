// Lays the shade of nooks over the scene, smoothed within each surface.
in vec2 uv;
out vec4 result;
uniform sampler2D nooks;

void main() {
    ivec2 size = textureSize(nooks, 0), here = ivec2(uv * vec2(size));
    vec2 inside = uv * vec2(size) - vec2(here);
    float distance = texelFetch(nooks, here, 0).g, sum = 0.0, weights = 1e-4;
    for (int i = 0; i < 25; i++) {
        ivec2 to = ivec2(i % 5, i / 5) - 2;
        vec2 other = texelFetch(nooks, clamp(here + to, ivec2(0), size - 1), 0).rg;
        vec2 share = clamp(2.5 - abs(vec2(to) + 0.5 - inside), 0.0, 1.0); // of a square of 4 x 4
        float weight = share.x * share.y * max(1.0 - abs(other.g - distance) / (0.04 * distance + 0.05), 0.0);
        sum += other.r * weight;
        weights += weight;
    }
    result = vec4(mix(vec3(0.10, 0.09, 0.14), vec3(1), sum / weights), 1);
}
