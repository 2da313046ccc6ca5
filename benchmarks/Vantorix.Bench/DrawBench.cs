/*
 * Times two halves of drawing separately over 120 frames: rebuilding the draw list from the scene,
 * and handing that list to the painter. Build fills the scene with sprites, and Run turns them and
 * measures both steps in a hidden window. BareQuads does the bare arithmetic for the same number
 * of quads, and its time serves as the unit for the printed ratios, which makes results from
 * different machines easier to compare.
 */
using Vantorix.Desktop;
using Raylib = Raylib_cs.Raylib;

/// <summary>
/// Measures how long it takes to collect 5,000 rotating sprites of one atlas and to submit them to the graphics card.
/// </summary>
static class DrawBench
{
    const int Sprites = 5000;
    const int Frames = 120;

    public static void Run()
    {
        using GameWindow window = new(
            "Bench",
            new DrawingRasteriser(Path.Combine(Path.GetTempPath(), "vantorix-bench")),
            isHidden: true
        );
        // Must be set before Build, which loads sprites.
        Graphics.SpriteLoader = window.Painter.Textures;
        Transform[] things = Build();
        // One frame is run and drawn before measuring, so that first-time work does not count.
        World.RunFrame();
        window.DrawIfVisible(0);

        BareQuads plain = new(Sprites);
        double floor = BenchReport.MeasureMedianMilliseconds(Frames, plain.Fill);
        double[] submit = new double[Frames];
        double[] collect = new double[Frames];
        for (int frame = 0; frame < Frames; frame++)
        {
            // Turning each sprite changes its transform, so no frame can simply repeat the
            // previous one.
            foreach (Transform thing in things)
                thing.LocalRotation += 3;
            collect[frame] = BenchReport.MeasureMedianMilliseconds(1, Graphics.RebuildDrawList);
            Raylib.BeginDrawing();
            // Only the painter's call is timed. EndDrawing, which swaps the buffers and may wait
            // for the display, stays outside.
            submit[frame] = BenchReport.MeasureMedianMilliseconds(1, () => window.Painter.Draw(Graphics.DrawList, 0));
            Raylib.EndDrawing();
        }
        Array.Sort(submit);
        Array.Sort(collect);
        // After sorting, entry 60 of 120 is the median, which a few slow frames hardly affect.
        BenchReport.Print("draw.submit", submit[Frames / 2], "ms", submit[Frames / 2] / floor);
        BenchReport.Print("draw.collect", collect[Frames / 2], "ms", collect[Frames / 2] / floor);
    }

    static Transform[] Build()
    {
        // If there are no bullet images, the list still gets one entry. The modulo below then
        // never divides by zero, and the sprites become white pixels.
        string[] names =
        [
            .. Assets.ListFiles("Sprites/bullets", ".svg").Select(n => n["Sprites/".Length..]).DefaultIfEmpty(""),
        ];
        Transform[] things = new Transform[Sprites];
        for (int i = 0; i < Sprites; i++)
        {
            SpriteRenderer renderer = new GameObject("sprite").Add<SpriteRenderer>();
            renderer.Sprite = names[0] == "" ? Sprite.WhitePixel : Sprite.Load(names[i % names.Length]);
            // Neighbouring sprites get different orders, so the list cannot be drawn in the order
            // of creation.
            renderer.Order = i % 3;
            things[i] = renderer.Transform;
            things[i].LocalPosition = new Vector2(GameRandom.Range(-3.5f, 3.5f), GameRandom.Range(-6.3f, 6.3f));
            things[i].LocalRotation = i;
        }
        return things;
    }

    /// <summary>Lower bound for any renderer: rotates 5,000 quads and stores their axes.</summary>
    sealed class BareQuads(int count)
    {
        readonly float[] angles = new float[count];
        readonly Vector2[] places = new Vector2[count];
        readonly Quad[] quads = new Quad[count];

        /// <summary>
        /// The angles grow with each call, so sine and cosine are computed anew. AxisY is AxisX
        /// turned by a quarter: angle 0 gives (1, 0) and (0, 1).
        /// </summary>
        public void Fill()
        {
            for (int i = 0; i < quads.Length; i++)
            {
                (float sin, float cos) = MathF.SinCos(angles[i] += 0.05f);
                ref Quad quad = ref quads[i];
                quad.Center = places[i];
                quad.AxisX = new Vector2(cos, sin);
                quad.AxisY = new Vector2(-sin, cos);
            }
        }
    }
}
