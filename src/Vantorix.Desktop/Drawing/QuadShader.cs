namespace Vantorix.Desktop;

/// <summary>
/// Source code of the shaders that draw quads. Colours are premultiplied by alpha, so additive light has an alpha of 0.
/// Most quads use the cheap shaders; only outlines, dissolving, and rotated or round clips need the rich one. They are
/// separate programs, because some processors run all branches of a shader for each pixel.
/// </summary>
static class QuadShader
{
    const string Inputs = """
        #version 330
        layout(location = 0) in vec2 corner;
        layout(location = 1) in vec4 centerAndX;
        layout(location = 2) in vec4 yAndMotion;
        layout(location = 3) in vec4 source;
        layout(location = 4) in vec4 clip;
        layout(location = 5) in vec4 tint;
        layout(location = 6) in vec4 flashColor;
        layout(location = 7) in vec4 outlineColor;
        layout(location = 8) in vec4 effects;
        layout(location = 9) in vec4 flags;
        layout(location = 10) in vec2 bend;
        layout(location = 11) in vec4 end;
        // How far the screen is behind the last update, as a fraction of an update.
        uniform float between;
        out vec2 uv;
        out vec4 multiply;
        out vec4 add;

        bool has(int bit) { return (int(flags.x * 255.0 + 0.5) & bit) != 0; }

        void shade()
        {
            vec4 color = has(2) && corner.y > 0.0 ? end : tint;
            multiply = vec4(color.rgb * (1.0 - effects.x), has(1) ? 0.0 : 1.0) * color.a;
            add = vec4(flashColor.rgb * effects.x * color.a, effects.y);
        }

        vec2 place(vec2 at)
        {
            vec2 center = centerAndX.xy - yAndMotion.zw * between;
            return center + centerAndX.zw * at.x + yAndMotion.xy * at.y + bend * at.x * at.y;
        }

        """;

    public const string PlainVertex =
        Inputs
        + """
            void main()
            {
                vec2 at = corner;
                if (centerAndX.w == 0.0 && yAndMotion.x == 0.0 && bend == vec2(0.0))
                {
                    vec2 center = place(vec2(0.0));
                    vec2 size = vec2(centerAndX.z, yAndMotion.y);
                    vec2 clipLow = (clip.xy - center) / size;
                    vec2 clipHigh = (clip.zw - center) / size;
                    // The axes of a mirrored quad run backwards.
                    at = clamp(corner, min(clipLow, clipHigh), max(clipLow, clipHigh));
                }
                uv = mix(source.xy, source.zw, at * 0.5 + 0.5);
                shade();
                gl_Position = vec4(place(at) / vec2(3.6, 6.4), 0.0, 1.0);
            }
            """;

    public const string PlainFragment = """
        #version 330
        in vec2 uv;
        in vec4 multiply;
        in vec4 add;
        uniform sampler2D page;
        out vec4 color;
        void main()
        {
            vec4 c = texture(page, uv);
            c.rgb = mix(c.rgb, vec3(dot(c.rgb, vec3(0.3, 0.59, 0.11))), add.a);
            color = vec4(c.rgb * multiply.rgb + add.rgb * c.a, c.a * multiply.a);
        }
        """;

    /// <summary>For quads without a flash or greyscale, which is nearly all of them.</summary>
    public const string BareFragment = """
        #version 330
        in vec2 uv;
        in vec4 multiply;
        uniform sampler2D page;
        out vec4 color;
        void main()
        {
            color = texture(page, uv) * multiply;
        }
        """;

    public const string RichVertex =
        Inputs
        + """
            out vec2 at;
            flat out vec4 box;
            flat out vec4 cut;
            flat out vec4 edge;
            flat out vec4 extra;
            flat out vec2 outlineStep;
            flat out float slice;
            out vec2 face;
            void main()
            {
                // An outline needs room around the picture.
                vec2 size = max(vec2(length(centerAndX.zw), length(yAndMotion.xy)), 1e-5);
                float wide = flags.y * 255.0 / 8.0 / 100.0;
                vec2 grown = corner * (1.0 + wide / size);
                at = place(grown);
                uv = mix(source.xy, source.zw, grown * 0.5 + 0.5);
                outlineStep = abs(source.zw - source.xy) / size * 0.5 * wide;
                box = vec4(min(source.xy, source.zw), max(source.xy, source.zw));
                cut = clip;
                edge = vec4(outlineColor.rgb, outlineColor.a * tint.a);
                extra = vec4(effects.z, effects.w, flags.z, flags.w);
                face = grown * size * (has(8) ? vec2(-1.0, 1.0) : vec2(1.0));
                slice = has(4) ? end.r + end.g / 255.0 : 2.0;
                shade();
                gl_Position = vec4(at / vec2(3.6, 6.4), 0.0, 1.0);
            }
            """;

    public const string RichFragment = """
        #version 330
        in vec2 uv;
        in vec2 at;
        in vec4 multiply;
        in vec4 add;
        flat in vec4 box;
        flat in vec4 cut;
        flat in vec4 edge;
        flat in vec4 extra;
        flat in vec2 outlineStep;
        flat in float slice;
        in vec2 face;
        uniform sampler2D page;
        // Seconds, for effects that move.
        uniform float moment;
        out vec4 color;

        // The picture at this place, and nothing outside of it.
        vec4 pictureAt(vec2 p)
        {
            vec2 inside = step(box.xy, p) * step(p, box.zw);
            return textureLod(page, p, 0.0) * inside.x * inside.y;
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
            vec2 middle = (cut.xy + cut.zw) * 0.5, reach = (cut.zw - cut.xy) * 0.5;
            float radius = extra.z * min(reach.x, reach.y);
            vec2 beyond = abs(at - middle) - reach + radius;
            float outside = length(max(beyond, 0.0)) + min(max(beyond.x, beyond.y), 0.0) - radius;

            vec4 c = pictureAt(uv);
            c.rgb = clamp(turnHue(c.rgb, extra.y), 0.0, c.a);
            c.rgb = mix(c.rgb, vec3(dot(c.rgb, vec3(0.3, 0.59, 0.11))), add.a);
            vec4 shown = vec4(c.rgb * multiply.rgb + add.rgb * c.a, c.a * multiply.a);
            if (edge.a > 0.0)
            {
                float around = 0.0;
                if (extra.w > 0.0)
                {
                    // A soft outline. Each pixel turns its samples by another angle, which hides that they are few.
                    float grain = fract(52.9829189 * fract(dot(gl_FragCoord.xy, vec2(0.06711056, 0.00583715))));
                    for (int i = 0; i < 24; i++)
                    {
                        float spread = sqrt((float(i) + 0.5) / 24.0);
                        float turn = float(i) * 2.3999632 + grain;
                        vec2 offset = vec2(cos(turn), sin(turn)) * outlineStep * spread;
                        around += pictureAt(uv + offset).a * (1.3 - spread) / 15.2;
                    }
                    around = min(1.0, around * 1.6);
                }
                else
                {
                    for (int i = 0; i < 12; i++)
                    {
                        float turn = float(i) * 0.5235988;
                        vec2 offset = vec2(cos(turn), sin(turn)) * outlineStep * 0.92;
                        around = max(around, pictureAt(uv + offset).a);
                    }
                }
                around *= (1.0 - c.a) * edge.a;
                shown += vec4(edge.rgb * around, around * (1.0 - extra.w) * step(0.001, multiply.a));
            }
            if (extra.x > 0.0)
            {
                vec2 cell = face * 12.0 + vec2(0.0, moment * 2.0);
                float remaining = noise(cell) * 0.6 + noise(cell * 2.6) * 0.4 - extra.x * 1.04 + 0.02;
                float rim = 1.0 - smoothstep(0.02, 0.14, remaining);
                shown.rgb += vec3(0.35, 0.75, 1.0) * shown.a * rim * min(1.0, extra.x * 8.0);
                shown *= smoothstep(0.0, 0.05, remaining);
            }
            float turned = atan(-face.x, -face.y) / 6.2831853 + 0.5;
            shown *= clamp(0.5 + (slice - turned) * 628.0 * length(face), 0.0, 1.0);
            color = shown * clamp(0.5 - outside * 100.0, 0.0, 1.0);
        }
        """;
}
