namespace Vantorix.Desktop;

/// <summary>The one shader for all pictures. Colours come multiplied by their opacity, so light is added by leaving the opacity out.</summary>
static class QuadShader
{
    public const string Vertex = """
        #version 330
        layout(location = 0) in vec2 corner;
        layout(location = 1) in vec4 centerAndX;
        layout(location = 2) in vec4 yAndMotion;
        layout(location = 3) in vec4 texture;
        layout(location = 4) in vec4 clip;
        layout(location = 5) in vec4 tint;
        layout(location = 6) in vec4 flashColor;
        layout(location = 7) in vec4 outlineColor;
        layout(location = 8) in vec4 effects;
        layout(location = 9) in vec4 flags;
        uniform float between;
        out vec2 uv;
        out vec2 at;
        flat out vec4 box;
        flat out vec4 clipBox;
        flat out vec4 vTint;
        flat out vec4 vFlash;
        flat out vec4 vOutline;
        flat out vec4 vEffects;
        flat out vec4 vFlags;
        void main()
        {
            at = centerAndX.xy - yAndMotion.zw * between + centerAndX.zw * corner.x + yAndMotion.xy * corner.y;
            uv = mix(texture.xy, texture.zw, corner * 0.5 + 0.5);
            box = vec4(min(texture.xy, texture.zw), max(texture.xy, texture.zw));
            clipBox = clip;
            vTint = tint;
            vFlash = flashColor;
            vOutline = outlineColor;
            vEffects = effects;
            vFlags = flags;
            gl_Position = vec4(at / vec2(3.6, 6.4), 0.0, 1.0);
        }
        """;

    public const string Fragment = """
        #version 330
        in vec2 uv;
        in vec2 at;
        flat in vec4 box;
        flat in vec4 clipBox;
        flat in vec4 vTint;
        flat in vec4 vFlash;
        flat in vec4 vOutline;
        flat in vec4 vEffects;
        flat in vec4 vFlags;
        uniform sampler2D page0;
        uniform sampler2D page1;
        uniform sampler2D page2;
        uniform sampler2D page3;
        uniform sampler2D page4;
        uniform sampler2D page5;
        uniform sampler2D page6;
        uniform sampler2D page7;
        uniform float texel;
        out vec4 color;

        vec4 look(vec2 p)
        {
            int page = int(vFlags.w * 255.0 + 0.5);
            if (page <= 1) return textureLod(page0, p, 0.0);
            if (page == 2) return textureLod(page1, p, 0.0);
            if (page == 3) return textureLod(page2, p, 0.0);
            if (page == 4) return textureLod(page3, p, 0.0);
            if (page == 5) return textureLod(page4, p, 0.0);
            if (page == 6) return textureLod(page5, p, 0.0);
            if (page == 7) return textureLod(page6, p, 0.0);
            return textureLod(page7, p, 0.0);
        }

        float noise(vec2 p)
        {
            vec2 cell = floor(p), f = fract(p);
            f = f * f * (3.0 - 2.0 * f);
            vec4 n = fract(sin(vec4(0.0, 1.0, 57.0, 58.0) + dot(cell, vec2(1.0, 57.0))) * 43758.5453);
            return mix(mix(n.x, n.y, f.x), mix(n.z, n.w, f.x), f.y);
        }

        vec3 turnHue(vec3 c, float turn)
        {
            float angle = turn * 6.2831853;
            vec3 k = vec3(0.57735);
            return c * cos(angle) + cross(k, c) * sin(angle) + k * dot(k, c) * (1.0 - cos(angle));
        }

        void main()
        {
            vec2 middle = (clipBox.xy + clipBox.zw) * 0.5, reach = (clipBox.zw - clipBox.xy) * 0.5;
            float radius = vFlags.z * min(reach.x, reach.y);
            vec2 beyond = abs(at - middle) - reach + radius;
            if (length(max(beyond, 0.0)) + min(max(beyond.x, beyond.y), 0.0) > radius) discard;

            vec4 c = look(uv);
            if (vEffects.w > 0.0) c.rgb = clamp(turnHue(c.rgb, vEffects.w), 0.0, c.a);
            if (vEffects.y > 0.0) c.rgb = mix(c.rgb, vec3(dot(c.rgb, vec3(0.3, 0.59, 0.11))), vEffects.y);
            c *= vec4(vTint.rgb, 1.0);
            if (vEffects.x > 0.0) c.rgb = mix(c.rgb, vFlash.rgb * c.a, vEffects.x);
            if (vFlags.y > 0.0)
            {
                float wide = vFlags.y * 16.0 * texel, edge = 0.0;
                for (int i = 0; i < 8; i++)
                {
                    float turn = float(i) * 0.7853982;
                    vec2 p = uv + vec2(cos(turn), sin(turn)) * wide;
                    edge = max(edge, look(clamp(p, box.xy - 2.0 * texel, box.zw + 2.0 * texel)).a);
                }
                c += vec4(vOutline.rgb, 1.0) * edge * vOutline.a * (1.0 - c.a);
            }
            if (vEffects.z > 0.0)
            {
                float left = noise(uv / texel * 0.12) * 0.98 + 0.02 - vEffects.z;
                if (left <= 0.0) discard;
                c.rgb += vec3(1.0, 0.55, 0.2) * c.a * (1.0 - smoothstep(0.0, 0.12, left));
            }
            c *= vTint.a;
            color = vec4(c.rgb, c.a * (1.0 - step(0.5, vFlags.x * 255.0)));
        }
        """;
}
