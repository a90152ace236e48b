#ifdef GL_FRAGMENT_PRECISION_HIGH
precision highp float;
#else
precision mediump float;
#endif
uniform sampler2D u_texture;
varying vec2 v_texCoord;
varying vec4 v_color;

void main() {
    // The picture's shape alone, in the node's colour.
    gl_FragColor = v_color * texture2D(u_texture, v_texCoord).a;
}
