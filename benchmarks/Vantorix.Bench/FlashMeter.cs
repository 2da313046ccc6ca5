/// <summary>
/// Detects flashes that can trigger seizures in photosensitive players: more than three per second, each a change by a
/// tenth of full brightness, or to or from a saturated red, on a quarter of the central field of vision.
/// Misses areas that darken on one side while they brighten on the other, such as the spokes of a fast wheel. Check
/// those by eye.
/// </summary>
sealed class FlashMeter
{
    public const int Width = 90;
    public const int Height = 160;

    /// <summary>
    /// Ten degrees of vision, if the game fills the height of the screen. Only every third position of this field is
    /// checked.
    /// </summary>
    const int FieldWidth = 71;
    const int FieldHeight = 53;
    const int FieldStep = 3;

    const int FieldColumns = (Width - FieldWidth) / FieldStep + 1;
    const int FieldRows = (Height - FieldHeight) / FieldStep + 1;

    /// <summary>
    /// A flash is a rise and a fall, so the seventh reversal within a second starts the fourth flash.
    /// </summary>
    const int HarmfulReversals = 7;
    const int FramesPerSecond = 60;

    const float MinLightChange = 0.1f;
    const float MaxDarkerLight = 0.8f;
    const float MinRedChange = 20;
    const float MinRedShare = 0.8f;

    /// <summary>Thresholds for changes of a field, as shares of its area. Each one is tracked separately.</summary>
    static readonly float[] Thresholds = [.. Enumerable.Range(1, 18).Select(static number => 0.05f * number)];

    static readonly float[] SrgbToLinear =
    [
        .. Enumerable
            .Range(0, 256)
            .Select(static value =>
                value / 255f is var part && part <= 0.04045f ? part / 12.92f : MathF.Pow((part + 0.055f) / 1.055f, 2.4f)
            ),
    ];

    /// <summary>Values that rise and fall, each with the frames of its latest reversals.</summary>
    sealed class Track(int count, float change, float dark = float.MaxValue)
    {
        readonly float[] extremes = new float[count];
        readonly bool[] areStrong = new bool[count];
        readonly int[] reversalFrames = [.. Enumerable.Repeat(-FramesPerSecond, count * HarmfulReversals)];
        readonly int[] next = new int[count];

        /// <summary>
        /// Initially true because the screen starts black, so that the first light counts as a reversal.
        /// </summary>
        public bool[] Falls { get; } = [.. Enumerable.Repeat(true, count)];

        /// <summary>
        /// Returns whether the value has reversed too often within the last second. A reversal only counts if the value
        /// is strong before or after it.
        /// </summary>
        public bool AddValue(int index, float now, int frame, bool isStrong = true)
        {
            float last = extremes[index];
            bool isReversal = now < last != Falls[index] && now != last;
            if (
                isReversal
                && (Math.Abs(now - last) < change || Math.Min(now, last) >= dark || !(isStrong || areStrong[index]))
            )
                return IsFlashing(index, frame);
            extremes[index] = now;
            areStrong[index] = isStrong;
            if (isReversal)
            {
                Falls[index] = !Falls[index];
                reversalFrames[index * HarmfulReversals + next[index]] = frame;
                next[index] = (next[index] + 1) % HarmfulReversals;
            }
            return IsFlashing(index, frame);
        }

        bool IsFlashing(int index, int frame) =>
            frame - reversalFrames[index * HarmfulReversals + next[index]] < FramesPerSecond;
    }

    readonly Track light = new(Width * Height, MinLightChange, MaxDarkerLight);
    readonly Track red = new(Width * Height, MinRedChange);
    readonly Track[] lightFields = CreateFieldTracks();
    readonly Track[] redFields = CreateFieldTracks();
    readonly int[] sums = new int[(Width + 1) * (Height + 1)];
    int frame;

    static Track[] CreateFieldTracks() =>
        [.. Thresholds.Select(static share => new Track(FieldColumns * FieldRows, share))];

    /// <summary>
    /// Measures the next frame, at 60 frames per second and four bytes per pixel. Returns the largest share of a field
    /// that has flashed too often within the last second. A quarter or more is harmful.
    /// </summary>
    public float MeasureFrame(ReadOnlySpan<byte> picture, int width)
    {
        frame++;
        int side = width / Width;
        for (int y = 0; y < Height; y++)
        {
            for (int x = 0; x < Width; x++)
                MeasureCell(y * Width + x, picture[((y * width + x) * side * 4)..], width, side);
        }
        return Math.Max(FindMaxFlashingShare(light, lightFields), FindMaxFlashingShare(red, redFields));
    }

    void MeasureCell(int cell, ReadOnlySpan<byte> pixels, int width, int side)
    {
        float r = 0;
        float g = 0;
        float b = 0;
        for (int row = 0; row < side; row++)
        {
            for (int at = row * width * 4; at < (row * width + side) * 4; at += 4)
                (r, g, b) = (
                    r + SrgbToLinear[pixels[at]],
                    g + SrgbToLinear[pixels[at + 1]],
                    b + SrgbToLinear[pixels[at + 2]]
                );
        }
        r = r / (side * side);
        g = g / (side * side);
        b = b / (side * side);
        light.AddValue(cell, 0.2126f * r + 0.7152f * g + 0.0722f * b, frame);
        red.AddValue(cell, Math.Max(0, r - g - b) * 320, frame, isStrong: r >= MinRedShare * (r + g + b));
    }

    /// <summary>
    /// A field flashes when many of its cells change in the same direction. Where something merely moves, as many cells
    /// darken as brighten.
    /// </summary>
    float FindMaxFlashingShare(Track cells, Track[] fields)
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
        for (int field = 0; field < FieldColumns * FieldRows; field++)
        {
            int x = field % FieldColumns * FieldStep;
            int y = field / FieldColumns * FieldStep;
            int falling =
                GetSum(x + FieldWidth, y + FieldHeight)
                - GetSum(x, y + FieldHeight)
                - GetSum(x + FieldWidth, y)
                + GetSum(x, y);
            for (int i = 0; i < Thresholds.Length; i++)
            {
                if (fields[i].AddValue(field, falling / (float)(FieldWidth * FieldHeight), frame))
                    worst = Math.Max(worst, Thresholds[i]);
            }
        }
        return worst;
    }

    int GetSum(int x, int y) => sums[y * (Width + 1) + x];
}
