namespace Vantorix.Desktop;

/// <summary>
/// Source code of the shaders that draw quads. Colours are premultiplied by alpha, so additive light has an alpha of 0.
/// Most quads use the cheap shaders; only outlines, dissolving, and rotated or round clips need the rich one. They are
/// separate programs, because some processors run all branches of a shader for each pixel.
/// </summary>
static class QuadShader
{
    /// <summary>The fields of a <see cref="Quad"/>, and what all vertex shaders make of them.</summary>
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
        // Flash, greyscale, dissolve, hue.
        layout(location = 8) in vec4 effects;
        // The bits below, outline width, roundness of the clip, softness of the outline.
        layout(location = 9) in vec4 flags;
        layout(location = 10) in vec2 cornerOffset;
        layout(location = 11) in vec4 topTintOrSectorShare;
        // How far the screen is behind the last update, as a fraction of an update.
        uniform float lag;
        out vec2 uv;
        // The shown colour is that of the texture times "multiply" plus "add". The alpha of "add" is the greyscale.
        out vec4 multiply;
        out vec4 add;

        const int Additive = 1;
        const int Gradient = 2;
        const int Sector = 4;
        const int SectorBackwards = 8;
        const vec2 ViewHalfSize = vec2(3.6, 6.4);

        bool has(int flag) { return (int(flags.x * 255.0 + 0.5) & flag) != 0; }

        void shade()
        {
            vec4 color = has(Gradient) && corner.y > 0.0 ? topTintOrSectorShare : tint;
            multiply = vec4(color.rgb * (1.0 - effects.x), has(Additive) ? 0.0 : 1.0) * color.a;
            add = vec4(flashColor.rgb * effects.x * color.a, effects.y);
        }

        // Converts a place in the quad, from -1 to 1 along its axes, to a position in the view.
        vec2 toView(vec2 at)
        {
            vec2 center = centerAndX.xy - yAndMotion.zw * lag;
            return center + centerAndX.zw * at.x + yAndMotion.xy * at.y + cornerOffset * at.x * at.y;
        }

        """;

    public const string PlainVertex =
        Inputs
        + """
            void main()
            {
                vec2 at = corner;
                bool isUpright = centerAndX.w == 0.0 && yAndMotion.x == 0.0 && cornerOffset == vec2(0.0);
                if (isUpright)
                {
                    // Clip the quad by moving its corners.
                    vec2 center = toView(vec2(0.0));
                    vec2 size = vec2(centerAndX.z, yAndMotion.y);
                    vec2 clipLow = (clip.xy - center) / size;
                    vec2 clipHigh = (clip.zw - center) / size;
                    // The axes of a mirrored quad run backwards.
                    at = clamp(corner, min(clipLow, clipHigh), max(clipLow, clipHigh));
                }
                uv = mix(source.xy, source.zw, at * 0.5 + 0.5);
                shade();
                gl_Position = vec4(toView(at) / ViewHalfSize, 0.0, 1.0);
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
            out vec2 position;
            flat out vec4 picture;
            flat out vec4 clipBox;
            flat out vec4 outline;
            flat out vec4 extra;
            flat out vec2 outlineStep;
            flat out float sectorShare;
            out vec2 fromCenter;
            void main()
            {
                // An outline needs room around the picture. Its width is in eighths of a pixel.
                vec2 size = max(vec2(length(centerAndX.zw), length(yAndMotion.xy)), 1e-5);
                float outlineWidth = flags.y * 255.0 / 8.0 / 100.0;
                vec2 at = corner * (1.0 + outlineWidth / size);
                position = toView(at);
                uv = mix(source.xy, source.zw, at * 0.5 + 0.5);
                outlineStep = abs(source.zw - source.xy) / size * 0.5 * outlineWidth;
                picture = vec4(min(source.xy, source.zw), max(source.xy, source.zw));
                clipBox = clip;
                outline = vec4(outlineColor.rgb, outlineColor.a * tint.a);
                extra = vec4(effects.z, effects.w, flags.z, flags.w);
                fromCenter = at * size * (has(SectorBackwards) ? vec2(-1.0, 1.0) : vec2(1.0));
                // More than 1 shows the whole quad.
                sectorShare = has(Sector) ? topTintOrSectorShare.r + topTintOrSectorShare.g / 255.0 : 2.0;
                shade();
                gl_Position = vec4(position / ViewHalfSize, 0.0, 1.0);
            }
            """;

    public const string RichFragment = """
        #version 330
        in vec2 uv;
        in vec2 position;
        in vec4 multiply;
        in vec4 add;
        // Where the texture has the picture: left, top, right, bottom.
        flat in vec4 picture;
        flat in vec4 clipBox;
        flat in vec4 outline;
        // Dissolve, hue, roundness of the clip, softness of the outline.
        flat in vec4 extra;
        // The width of the outline in the texture.
        flat in vec2 outlineStep;
        flat in float sectorShare;
        in vec2 fromCenter;
        uniform sampler2D page;
        // Seconds, for effects that move.
        uniform float time;
        out vec4 color;

        // The picture at this place, and nothing outside of it.
        vec4 pictureAt(vec2 p)
        {
            vec2 inside = step(picture.xy, p) * step(p, picture.zw);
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

        // The distance to the clip rectangle with its round corners. It is negative inside.
        float distanceToClip(float roundness)
        {
            vec2 middle = (clipBox.xy + clipBox.zw) * 0.5, halfSize = (clipBox.zw - clipBox.xy) * 0.5;
            float radius = roundness * min(halfSize.x, halfSize.y);
            vec2 beyond = abs(position - middle) - halfSize + radius;
            return length(max(beyond, 0.0)) + min(max(beyond.x, beyond.y), 0.0) - radius;
        }

        // How much of the picture is near. Samples in a spiral have less weight the farther out they are.
        float softOutline()
        {
            const float WeightOfAll = 15.2;
            // Each pixel turns its samples by another angle, which hides that they are few.
            float grain = fract(52.9829189 * fract(dot(gl_FragCoord.xy, vec2(0.06711056, 0.00583715))));
            float around = 0.0;
            for (int i = 0; i < 24; i++)
            {
                float spread = sqrt((float(i) + 0.5) / 24.0);
                float turn = float(i) * 2.3999632 + grain;
                vec2 offset = vec2(cos(turn), sin(turn)) * outlineStep * spread;
                around += pictureAt(uv + offset).a * (1.3 - spread) / WeightOfAll;
            }
            return min(1.0, around * 1.6);
        }

        // Whether the picture is near. The samples are on a circle.
        float hardOutline()
        {
            float around = 0.0;
            for (int i = 0; i < 12; i++)
            {
                float turn = float(i) * 0.5235988;
                vec2 offset = vec2(cos(turn), sin(turn)) * outlineStep * 0.92;
                around = max(around, pictureAt(uv + offset).a);
            }
            return around;
        }

        void main()
        {
            float dissolve = extra.x, hue = extra.y, roundness = extra.z, softness = extra.w;
            vec4 c = pictureAt(uv);
            c.rgb = clamp(turnHue(c.rgb, hue), 0.0, c.a);
            c.rgb = mix(c.rgb, vec3(dot(c.rgb, vec3(0.3, 0.59, 0.11))), add.a);
            vec4 shown = vec4(c.rgb * multiply.rgb + add.rgb * c.a, c.a * multiply.a);
            if (outline.a > 0.0)
            {
                float around;
                if (softness > 0.0)
                    around = softOutline();
                else
                    around = hardOutline();
                around *= (1.0 - c.a) * outline.a;
                shown += vec4(outline.rgb * around, around * (1.0 - softness) * step(0.001, multiply.a));
            }
            if (dissolve > 0.0)
            {
                vec2 cell = fromCenter * 12.0 + vec2(0.0, time * 2.0);
                float remaining = noise(cell) * 0.6 + noise(cell * 2.6) * 0.4 - dissolve * 1.04 + 0.02;
                float glowingRim = 1.0 - smoothstep(0.02, 0.14, remaining);
                shown.rgb += vec3(0.35, 0.75, 1.0) * shown.a * glowingRim * min(1.0, dissolve * 8.0);
                shown *= smoothstep(0.0, 0.05, remaining);
            }
            // Both the sector and the clip fade out over one pixel, of which a view unit has 100.
            float turned = atan(-fromCenter.x, -fromCenter.y) / 6.2831853 + 0.5;
            shown *= clamp(0.5 + (sectorShare - turned) * 628.0 * length(fromCenter), 0.0, 1.0);
            color = shown * clamp(0.5 - distanceToClip(roundness) * 100.0, 0.0, 1.0);
        }
        """;
}
