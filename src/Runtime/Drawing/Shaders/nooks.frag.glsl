// How much light reaches the nooks where surfaces meet, and how far away they are.
out vec4 result;
uniform sampler2D depths;
uniform sampler2DShadow shadowMap;
uniform mat4 sunView;
uniform vec3 sun;
uniform int hasShadows;
uniform mat4 unproject;
uniform vec3 eye;
uniform float heightAhead;      // what the camera sees from bottom to top, one metre ahead
const float reach = 1.1;        // metres
const int count = 12;

vec3 placeAt(ivec2 pixel) {
    ivec2 size = textureSize(depths, 0);
    pixel = clamp(pixel, ivec2(0), size - 1);
    vec4 p = unproject * vec4(vec3((vec2(pixel) + 0.5) / vec2(size), texelFetch(depths, pixel, 0).r) * 2.0 - 1.0, 1);
    return p.xyz / p.w;
}

/* Towards a neighbour on the same surface, on either side. */
vec3 slope(ivec2 pixel, vec3 place, ivec2 side) {
    vec3 ahead = placeAt(pixel + side) - place, behind = place - placeAt(pixel - side);
    return dot(ahead, ahead) < dot(behind, behind) ? ahead : behind;
}

/* What the sun shines on has no shade of this kind: that is light of the sky which is missing. */
float inSun(vec3 place, vec3 normal) {
    float facing = clamp(dot(normal, sun) * 2.0, 0.0, 1.0);
    if (hasShadows == 0 || facing == 0.0) return facing;
    vec3 p = (sunView * vec4(place + normal * 0.05, 1)).xyz * 0.5 + 0.5;
    return any(greaterThan(abs(p - 0.5), vec3(0.5))) ? facing : facing * texture(shadowMap, p - vec3(0, 0, 0.0002));
}

void main() {
    ivec2 pixel = clamp(ivec2(gl_FragCoord.xy), ivec2(1), textureSize(depths, 0) - 2), cell = ivec2(gl_FragCoord.xy) & 3;
    vec3 place = placeAt(pixel);
    float distance = length(place - eye), near = 1.0 - smoothstep(40.0, 90.0, distance);
    result = vec4(1, distance, 0, 0);
    if (near == 0.0) return;

    vec3 normal = normalize(cross(slope(pixel, place, ivec2(0, 1)), slope(pixel, place, ivec2(1, 0))));
    float radius = float(textureSize(depths, 0).y) * min(reach / (distance * heightAhead), 0.12);
    float neighbour = float((cell.x * 7 + cell.y * 4) & 15), hidden = 0.0; // Each of 4 x 4 looks elsewhere; their mean is smooth.
    for (int i = 0; i < count; i++) {
        float far = (float(i) + (neighbour + 0.5) / 16.0) / float(count), angle = (float(i) * 16.0 + neighbour) * 2.4;
        vec3 way = placeAt(pixel + ivec2(vec2(cos(angle), sin(angle)) * radius * far)) - place;
        float square = dot(way, way);
        hidden += max(dot(way, normal) - 0.03 - 0.001 * distance, 0.0) / (square + 0.01) * max(1.0 - square / (reach * reach), 0.0);
    }
    result.r = 1.0 - min(hidden / float(count) * 4.0, 1.0) * near * (1.0 - 0.8 * inSun(place, normal));
}
