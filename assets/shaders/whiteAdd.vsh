attribute vec4 a_position;
attribute vec2 a_texCoord;
attribute vec4 a_color;
uniform mat4 u_matrix;
varying vec2 v_texCoord;
varying vec4 v_color;

void main() {
    gl_Position = u_matrix * a_position;
    v_texCoord = a_texCoord;
    v_color = a_color;
}
