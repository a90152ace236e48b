#ifdef GL_FRAGMENT_PRECISION_HIGH
precision highp float;
#else
precision mediump float;
#endif
uniform sampler2D u_texture;
uniform vec2 v_Center;           // from 0 to 1 of the texture, from its upper left corner
uniform float f_Radius;          // how far the twist reaches, in the same unit
uniform float f_SpiralStrength;  // turns the centre by this many radians, and its surroundings by less and less
varying vec2 v_texCoord;
varying vec4 v_color;

void main() {
    vec2 place = v_texCoord - v_Center;
    float nearness = max(0.0, 1.0 - length(place) / max(f_Radius, 0.0001));
    float angle = nearness * nearness * f_SpiralStrength;
    float s = sin(angle), c = cos(angle);
    vec2 turned = v_Center + vec2(place.x * c - place.y * s, place.x * s + place.y * c);
    gl_FragColor = v_color * texture2D(u_texture, turned);
}
