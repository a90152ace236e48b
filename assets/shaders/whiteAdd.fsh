#ifdef GL_FRAGMENT_PRECISION_HIGH
precision highp float;
#else
precision mediump float;
#endif
uniform sampler2D u_texture;
uniform float u_Rate;  // 0: the picture as it is, 1: all white
varying vec2 v_texCoord;
varying vec4 v_color;

void main() {
    vec4 color = v_color * texture2D(u_texture, v_texCoord);
    // Colours are premultiplied, so white is as strong as the alpha.
    gl_FragColor = vec4(min(color.rgb + vec3(u_Rate * color.a), vec3(color.a)), color.a);
}
