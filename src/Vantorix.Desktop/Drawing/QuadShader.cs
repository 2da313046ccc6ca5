/*
 * Holds GLSL source that QuadProgram compiles as pairs of a vertex and a fragment shader. Both
 * vertex shaders start with the same Inputs text, so the version directive comes first and the
 * field layout stays equal. Their helpers turn a corner and the quad's fields into a view
 * position, a texture position and the colour terms multiply and add, which the fragment shaders
 * apply to the sampled texture. The stages are linked by variable name, and QuadProgram looks up
 * lag, time and page by name too, so a renaming must reach all of these places. ViewHalfSize and
 * PixelsPerUnit belong together: 7.2 by 12.8 units are 720 by 1280 pixels.
 */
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

        // The fields of the quad. To save inputs, some contain two or four of them. The rich vertex shader passes
        // quadClip and quadOutlineColor on as clip and outlineColor.
        layout(location = 1) in vec4 centerAndAxisX;
        layout(location = 2) in vec4 axisYAndMotion;
        layout(location = 3) in vec4 textureArea;
        layout(location = 4) in vec4 quadClip;
        layout(location = 5) in vec4 tint;
        layout(location = 6) in vec4 flashColor;
        layout(location = 7) in vec4 quadOutlineColor;
        layout(location = 8) in vec4 effects;
        layout(location = 9) in vec4 flags;
        layout(location = 10) in vec2 cornerOffset;
        layout(location = 11) in vec4 topTintOrSectorShare;

        #define center centerAndAxisX.xy
        #define axisX centerAndAxisX.zw
        #define axisY axisYAndMotion.xy
        #define motion axisYAndMotion.zw
        #define flash effects.x
        #define greyscale effects.y
        #define dissolve effects.z
        #define hue effects.w
        #define flagBits flags.x
        #define outlineWidth flags.y
        #define clipRoundness flags.z
        #define outlineSoftness flags.w

        // How far the screen is behind the last update, as a fraction of an update.
        uniform float lag;

        // The position in the texture.
        out vec2 uv;
        // The shown colour is that of the texture times "multiply" plus "add". The alpha of "add" is the greyscale.
        out vec4 multiply;
        out vec4 add;

        const int Additive = 1;
        const int Gradient = 2;
        const int Sector = 4;
        const int SectorBackwards = 8;
        const vec2 ViewHalfSize = vec2(3.6, 6.4);

        bool has(int flag) { return (int(flagBits * 255.0 + 0.5) & flag) != 0; }

        void shade()
        {
            vec4 color = has(Gradient) && corner.y > 0.0 ? topTintOrSectorShare : tint;
            multiply = vec4(color.rgb * (1.0 - flash), has(Additive) ? 0.0 : 1.0) * color.a;
            add = vec4(flashColor.rgb * flash * color.a, greyscale);
        }

        // Converts a place in the quad, from -1 to 1 along its axes, to a position in the view.
        vec2 toView(vec2 place)
        {
            vec2 shownCenter = center - motion * lag;
            return shownCenter + axisX * place.x + axisY * place.y + cornerOffset * place.x * place.y;
        }

        vec2 toTexture(vec2 place) { return mix(textureArea.xy, textureArea.zw, place * 0.5 + 0.5); }

        """;

    /// <summary>
    /// Works out the clip rectangle in the quad's own -1 to 1 range and limits the corner to it.
    /// Position and uv both come from that limited place, so the picture is cut and not squeezed.
    /// With a half width of 1 around x = 0 and a clip from -0.5 to 2, the left corner moves from -1
    /// to -0.5 and reads a quarter into the texture. Past the clip, both corners get the same place
    /// and the quad has no area. The middle comes from toView, so it includes the lag and the clip
    /// stays still while the quad moves. Rotated or skewed quads skip this step and are drawn
    /// unclipped.
    /// </summary>
    public const string PlainVertex =
        Inputs
        + """
            void main()
            {
                vec2 place = corner;
                bool isUpright = axisX.y == 0.0 && axisY.x == 0.0 && cornerOffset == vec2(0.0);
                if (isUpright)
                {
                    // Clip the quad by moving its corners.
                    vec2 middle = toView(vec2(0.0));
                    vec2 halfSize = vec2(axisX.x, axisY.y);
                    vec2 clipLow = (quadClip.xy - middle) / halfSize;
                    vec2 clipHigh = (quadClip.zw - middle) / halfSize;
                    // The axes of a mirrored quad run backwards.
                    place = clamp(corner, min(clipLow, clipHigh), max(clipLow, clipHigh));
                }
                uv = toTexture(place);
                shade();
                gl_Position = vec4(toView(place) / ViewHalfSize, 0.0, 1.0);
            }
            """;

    /// <summary>
    /// Greyscale comes first, so tint and flash still colour a grey picture. The weights add up to
    /// 1, so white stays white. The flash is multiplied by the texture's alpha, which keeps it
    /// inside the picture's shape. For a texel of (0.4, 0.2, 0, 0.5), an opaque white tint and a
    /// white flash of 0.25, multiply is 0.75 and add is 0.25, which gives (0.425, 0.275, 0.125,
    /// 0.5). The output alpha must not use add.a, because that holds the greyscale. With no flash
    /// and no greyscale the result equals that of BareFragment.
    /// </summary>
    public const string PlainFragment = """
        #version 330
        in vec2 uv;
        in vec4 multiply;
        in vec4 add;
        uniform sampler2D page;
        out vec4 color;

        // How bright red, green and blue look to the eye.
        const vec3 Brightness = vec3(0.3, 0.59, 0.11);

        void main()
        {
            vec4 c = texture(page, uv);
            c.rgb = mix(c.rgb, vec3(dot(c.rgb, Brightness)), add.a);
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

    /// <summary>
    /// Enlarges the quad, so place goes beyond 1 and uv leaves the picture. The fragment shader
    /// therefore gets the picture's limits, sorted because a mirrored quad stores them reversed.
    /// The flags arrive as fractions of 255: an outline byte of 28 means 3.5 pixels or 0.035 units,
    /// and a half size of 0.5 then grows by a factor of 1.07. The largest byte gives about 0.32
    /// units, which must stay below QuadBounds.MaxOutlineWidth. The lower limit of halfSize
    /// prevents a division by zero. The sector share takes its fine steps from green, and it shares
    /// its input with the gradient's top tint, so a quad can have just one of the two.
    /// </summary>
    public const string RichVertex =
        Inputs
        + """
            // The same as in the fragment shader, where they are explained.
            out vec2 position;
            out vec2 fromCenter;
            flat out vec4 picture;
            flat out vec4 clip;
            flat out vec4 outlineColor;
            flat out vec4 dissolveHueRoundnessSoftness;
            flat out vec2 outlineStep;
            flat out float sectorShare;

            void main()
            {
                // An outline needs room around the picture. Its width is in eighths of a pixel.
                vec2 halfSize = max(vec2(length(axisX), length(axisY)), 1e-5);
                float outlineRoom = outlineWidth * 255.0 / 8.0 / 100.0;
                vec2 place = corner * (1.0 + outlineRoom / halfSize);
                position = toView(place);
                fromCenter = place * halfSize * (has(SectorBackwards) ? vec2(-1.0, 1.0) : vec2(1.0));
                uv = toTexture(place);
                picture = vec4(min(textureArea.xy, textureArea.zw), max(textureArea.xy, textureArea.zw));
                clip = quadClip;
                outlineColor = vec4(quadOutlineColor.rgb, quadOutlineColor.a * tint.a);
                dissolveHueRoundnessSoftness = vec4(dissolve, hue, clipRoundness, outlineSoftness);
                outlineStep = abs(textureArea.zw - textureArea.xy) / halfSize * 0.5 * outlineRoom;
                sectorShare = has(Sector) ? topTintOrSectorShare.r + topTintOrSectorShare.g / 255.0 : 2.0;
                shade();
                gl_Position = vec4(position / ViewHalfSize, 0.0, 1.0);
            }
            """;

    /// <summary>
    /// Order matters: the outline is added before dissolving, so it vanishes with the picture, and
    /// the covers scale all four channels to keep the colour premultiplied. After the hue turn,
    /// colours are limited to the alpha for the same reason. pictureAt names its mip level because
    /// it runs in loops and branches, where automatic derivatives are undefined. WeightOfAll is the
    /// sum of 1.3 - spread over 24 samples, about 31.2 - 16, so it must change with Samples or
    /// WeightInMiddle. Sectors start at the top: fromCenter (1, 0) gives a turn of 0.25. With
    /// dissolve at 0.5, spots below 0.5 are gone and those from 0.55 are fully opaque.
    /// </summary>
    public const string RichFragment = """
        #version 330
        in vec2 uv;
        in vec4 multiply;
        in vec4 add;
        // The position in the view.
        in vec2 position;
        // The distance from the centre along the axes of the quad, in view units.
        in vec2 fromCenter;
        // Where the texture has the picture: left, top, right, bottom.
        flat in vec4 picture;
        // The clip rectangle: left, bottom, right, top.
        flat in vec4 clip;
        flat in vec4 outlineColor;
        flat in vec4 dissolveHueRoundnessSoftness;
        // The width of the outline in the texture.
        flat in vec2 outlineStep;
        // How much of a full turn is shown. More than 1 shows the whole quad.
        flat in float sectorShare;
        uniform sampler2D page;
        // Seconds, for effects that move.
        uniform float time;
        out vec4 color;

        #define dissolve dissolveHueRoundnessSoftness.x
        #define hue dissolveHueRoundnessSoftness.y
        #define clipRoundness dissolveHueRoundnessSoftness.z
        #define outlineSoftness dissolveHueRoundnessSoftness.w

        const float FullTurn = 6.2831853;
        const float PixelsPerUnit = 100.0;
        // How bright red, green and blue look to the eye.
        const vec3 Brightness = vec3(0.3, 0.59, 0.11);

        // The picture at this place, and nothing outside of it.
        vec4 pictureAt(vec2 place)
        {
            vec2 inside = step(picture.xy, place) * step(place, picture.zw);
            return textureLod(page, place, 0.0) * inside.x * inside.y;
        }

        // Returns soft random spots from 0 to 1, each about one unit large.
        float noise(vec2 place)
        {
            vec2 cell = floor(place), inCell = fract(place);
            inCell = inCell * inCell * (3.0 - 2.0 * inCell);
            // A random number for each corner of the cell. The large factor leaves no visible order.
            vec4 corners = fract(sin(vec4(0.0, 1.0, 57.0, 58.0) + dot(cell, vec2(1.0, 57.0))) * 43758.5453);
            return mix(mix(corners.x, corners.y, inCell.x), mix(corners.z, corners.w, inCell.x), inCell.y);
        }

        // Turns the colour around the axis from black to white.
        vec3 turnHue(vec3 c, float turn)
        {
            float angle = turn * FullTurn;
            vec3 greyAxis = vec3(0.57735);
            return c * cos(angle) + cross(greyAxis, c) * sin(angle) + greyAxis * dot(greyAxis, c) * (1.0 - cos(angle));
        }

        // The distance to the clip rectangle with its round corners. It is negative inside.
        float distanceToClip()
        {
            vec2 middle = (clip.xy + clip.zw) * 0.5, halfSize = (clip.zw - clip.xy) * 0.5;
            float radius = clipRoundness * min(halfSize.x, halfSize.y);
            vec2 beyond = abs(position - middle) - halfSize + radius;
            return length(max(beyond, 0.0)) + min(max(beyond.x, beyond.y), 0.0) - radius;
        }

        // How much of the picture is near. Samples in a spiral have less weight the farther out they are.
        float softOutline()
        {
            const int Samples = 24;
            // The weight of a sample in the middle. At the edge of the outline it is 1 less.
            const float WeightInMiddle = 1.3;
            const float WeightOfAll = 15.2;
            // Makes the outline stronger than the average of its samples.
            const float Strength = 1.6;
            // Between two samples. This angle spreads them evenly, because no multiple of it is a full turn.
            const float GoldenAngle = 2.3999632;
            // Each pixel turns its samples by another angle, which hides that they are few.
            float grain = fract(52.9829189 * fract(dot(gl_FragCoord.xy, vec2(0.06711056, 0.00583715))));
            float around = 0.0;
            for (int i = 0; i < Samples; i++)
            {
                float spread = sqrt((float(i) + 0.5) / float(Samples));
                float turn = float(i) * GoldenAngle + grain;
                vec2 offset = vec2(cos(turn), sin(turn)) * outlineStep * spread;
                around += pictureAt(uv + offset).a * (WeightInMiddle - spread) / WeightOfAll;
            }
            return min(1.0, around * Strength);
        }

        // Whether the picture is near. The samples are on a circle.
        float hardOutline()
        {
            const float TwelfthOfTurn = 0.5235988;
            // A little inside the width of the outline, because a sample also reads the pixels beside it.
            const float Radius = 0.92;
            float around = 0.0;
            for (int i = 0; i < 12; i++)
            {
                float turn = float(i) * TwelfthOfTurn;
                vec2 offset = vec2(cos(turn), sin(turn)) * outlineStep * Radius;
                around = max(around, pictureAt(uv + offset).a);
            }
            return around;
        }

        // The outline at this pixel, where the picture has the given alpha. A soft outline is light and covers nothing.
        vec4 outlineBehind(float pictureAlpha)
        {
            float around;
            if (outlineSoftness > 0.0)
                around = softOutline();
            else
                around = hardOutline();
            around *= (1.0 - pictureAlpha) * outlineColor.a;
            return vec4(outlineColor.rgb * around, around * (1.0 - outlineSoftness) * step(0.001, multiply.a));
        }

        // Lets random spots of the picture vanish, more and more of them, with a glowing rim around what remains.
        vec4 dissolved(vec4 shown)
        {
            const float SpotsPerUnit = 12.0;
            const float SpotsPerSecond = 2.0;
            const vec3 RimColor = vec3(0.35, 0.75, 1.0);
            vec2 spot = fromCenter * SpotsPerUnit + vec2(0.0, time * SpotsPerSecond);
            // Large spots, and smaller ones within them.
            float spots = noise(spot) * 0.6 + noise(spot * 2.6) * 0.4;
            // What is below 0 has vanished. Nothing has when dissolve is 0, and everything has when it is 1.
            float remaining = spots - dissolve * 1.04 + 0.02;
            float glowingRim = 1.0 - smoothstep(0.02, 0.14, remaining);
            // The rim appears with the first eighth of the effect.
            shown.rgb += RimColor * shown.a * glowingRim * min(1.0, dissolve * 8.0);
            return shown * smoothstep(0.0, 0.05, remaining);
        }

        // How much of this pixel is in the sector: 0 or 1, and between them at its edge.
        float sectorCover()
        {
            // The length of a full turn at a distance of one view unit.
            const float PixelsPerTurn = 628.0;
            float turned = atan(-fromCenter.x, -fromCenter.y) / FullTurn + 0.5;
            return clamp(0.5 + (sectorShare - turned) * PixelsPerTurn * length(fromCenter), 0.0, 1.0);
        }

        // How much of this pixel is in the clip rectangle.
        float clipCover() { return clamp(0.5 - distanceToClip() * PixelsPerUnit, 0.0, 1.0); }

        void main()
        {
            vec4 c = pictureAt(uv);
            c.rgb = clamp(turnHue(c.rgb, hue), 0.0, c.a);
            c.rgb = mix(c.rgb, vec3(dot(c.rgb, Brightness)), add.a);
            vec4 shown = vec4(c.rgb * multiply.rgb + add.rgb * c.a, c.a * multiply.a);
            if (outlineColor.a > 0.0)
                shown += outlineBehind(c.a);
            if (dissolve > 0.0)
                shown = dissolved(shown);
            color = shown * sectorCover() * clipCover();
        }
        """;
}
