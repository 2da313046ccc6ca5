/// <summary>
/// Detects flashes that can trigger seizures in photosensitive players: more than three per second, each a change by a tenth of full brightness, or
/// to or from a saturated red, on a quarter of the central field of vision.
/// Misses areas that darken on one side while they brighten on the other, such as the spokes of a fast wheel. Check those by eye.
/// </summary>
sealed class FlashMeter
{
    public const int Width = 90, Height = 160;

    /// <summary>Ten degrees of vision, if the game fills the height of the screen. Only every third position of this field is checked.</summary>
    const int FieldWidth = 71, FieldHeight = 53, Apart = 3;

    const int Across = (Width - FieldWidth) / Apart + 1, Down = (Height - FieldHeight) / Apart + 1;

    /// <summary>A flash is a rise and a fall, so the seventh reversal within a second starts the fourth flash.</summary>
    const int Turns = 7, Second = 60;

    const float Change = 0.1f, Bright = 0.8f, RedChange = 20, Saturated = 0.8f;

    /// <summary>Thresholds for changes of a field, as shares of its area. Each one is tracked separately.</summary>
    static readonly float[] Shares = [.. Enumerable.Range(1, 18).Select(static number => 0.05f * number)];

    static readonly float[] Linear = [.. Enumerable.Range(0, 256).Select(static value => value / 255f is var part && part <= 0.04045f ? part / 12.92f : MathF.Pow((part + 0.055f) / 1.055f, 2.4f))];

    /// <summary>Values that rise and fall, each with the frames of its latest reversals.</summary>
    sealed class Track(int count, float change, float dark = float.MaxValue)
    {
        readonly float[] extremes = new float[count];
        readonly bool[] areStrong = new bool[count];
        readonly int[] turns = [.. Enumerable.Repeat(-Second, count * Turns)], next = new int[count];

        /// <summary>Initially true because the screen starts black, so that the first light counts as a reversal.</summary>
        public bool[] Falls { get; } = [.. Enumerable.Repeat(true, count)];

        /// <summary>
        /// Returns whether the value has reversed too often within the last second. A reversal only counts if the value is strong before or after it.
        /// </summary>
        public bool Take(int at, float now, int frame, bool isStrong = true)
        {
            float last = extremes[at];
            bool turnsBack = now < last != Falls[at] && now != last;
            if (turnsBack && (Math.Abs(now - last) < change || Math.Min(now, last) >= dark || !(isStrong || areStrong[at])))
                return IsTooQuick(at, frame);
            (extremes[at], areStrong[at]) = (now, isStrong);
            if (turnsBack)
            {
                Falls[at] = !Falls[at];
                turns[at * Turns + next[at]] = frame;
                next[at] = (next[at] + 1) % Turns;
            }
            return IsTooQuick(at, frame);
        }

        bool IsTooQuick(int at, int frame) => frame - turns[at * Turns + next[at]] < Second;
    }

    readonly Track light = new(Width * Height, Change, Bright), red = new(Width * Height, RedChange);
    readonly Track[] lightFields = Fields(), redFields = Fields();
    readonly int[] sums = new int[(Width + 1) * (Height + 1)];
    int frame;

    static Track[] Fields() => [.. Shares.Select(static share => new Track(Across * Down, share))];

    /// <summary>
    /// Measures the next frame, at 60 frames per second and four bytes per pixel. Returns the largest share of a field that has flashed too often
    /// within the last second. A quarter or more is harmful.
    /// </summary>
    public float Look(ReadOnlySpan<byte> picture, int width)
    {
        frame++;
        int side = width / Width;
        for (int y = 0; y < Height; y++)
        {
            for (int x = 0; x < Width; x++)
                LookAt(y * Width + x, picture[((y * width + x) * side * 4)..], width, side);
        }
        return Math.Max(Worst(light, lightFields), Worst(red, redFields));
    }

    void LookAt(int cell, ReadOnlySpan<byte> pixels, int width, int side)
    {
        float r = 0, g = 0, b = 0;
        for (int row = 0; row < side; row++)
        {
            for (int at = row * width * 4; at < (row * width + side) * 4; at += 4)
                (r, g, b) = (r + Linear[pixels[at]], g + Linear[pixels[at + 1]], b + Linear[pixels[at + 2]]);
        }
        (r, g, b) = (r / (side * side), g / (side * side), b / (side * side));
        light.Take(cell, 0.2126f * r + 0.7152f * g + 0.0722f * b, frame);
        red.Take(cell, Math.Max(0, r - g - b) * 320, frame, isStrong: r >= Saturated * (r + g + b));
    }

    /// <summary>
    /// A field flashes when many of its cells change in the same direction. Where something merely moves, as many cells darken as brighten.
    /// </summary>
    float Worst(Track cells, Track[] fields)
    {
        for (int y = 0; y < Height; y++)
        {
            for (int x = 0, row = 0; x < Width; x++)
            {
                row += cells.Falls[y * Width + x] ? 1 : 0;
                sums[(y + 1) * (Width + 1) + x + 1] = sums[y * (Width + 1) + x + 1] + row;
            }
        }
        float worst = 0;
        for (int field = 0; field < Across * Down; field++)
        {
            (int x, int y) = (field % Across * Apart, field / Across * Apart);
            int falling = Sum(x + FieldWidth, y + FieldHeight) - Sum(x, y + FieldHeight) - Sum(x + FieldWidth, y) + Sum(x, y);
            for (int i = 0; i < Shares.Length; i++)
            {
                if (fields[i].Take(field, falling / (float)(FieldWidth * FieldHeight), frame))
                    worst = Math.Max(worst, Shares[i]);
            }
        }
        return worst;
    }

    int Sum(int x, int y) => sums[y * (Width + 1) + x];
}
