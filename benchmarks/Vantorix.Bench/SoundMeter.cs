/*
 * Stands in for the sound device: MeasureUpdate asks the mixer for one frame through the fill
 * callback, and during that call the mixer reports each clip to OnClipMixed with the running sum
 * so far. The difference between two successive sums is the clip's own sound, which goes to its
 * group for loudness and to its Stem for the spectrum. Every third update CompareClips sets each
 * heard clip against the rest of the mix. Begin must precede the measuring of a battle, and
 * CreateClipReport reads what all battles have gathered.
 */
using System.Numerics;

/// <summary>
/// Replaces the sound device and analyses each clip separately. A sound stands out by the decibels by which it exceeds
/// all others together while it plays, in the third of an octave where this difference is largest. Below 0 it is
/// masked.
/// </summary>
sealed class SoundMeter : IAudioDevice
{
    /// <summary>
    /// Samples per channel in one update. Three of them must make at least SpectrumSize samples, so
    /// this has to be 683 or more; samples of a window beyond the first 2048 do not enter the
    /// spectrum.
    /// </summary>
    const int SamplesPerFrame = SoundClip.SampleRate / 60;
    const int FramesPerWindow = 3;
    const int SpectrumSize = 2048;
    /// <summary>
    /// 21 bands at three per octave span seven octaves, from 100 to 12800 Hz.
    /// </summary>
    const int Bands = 21;
    const double LowestHz = 100;
    const double BandsPerOctave = 3;
    const double SmallSpeakerLowestHz = 300;
    /// <summary>
    /// Threshold for the band power of a clip's loudest window, in the unscaled units of
    /// CalculateSpectrum. Clips that stay at or below it in all battles are left out of the report.
    /// </summary>
    const double Silence = 1;

    /// <summary>Minimum share of a sound's energy that a band must hold to count.</summary>
    const double MinBandShare = 0.08;

    /// <summary>Amplitude factor of one decibel less.</summary>
    const float OneDecibelLess = 0.89f;

    /// <summary>
    /// The order is fixed by the indexes in ClipsByGroup and OnClipMixed: 0 is the device output, 1
    /// the music and 5 whatever matches no beginning.
    /// </summary>
    public static readonly string[] Groups = ["whole", "music", "own fire", "explosions", "enemy fire", "others"];

    /// <summary>
    /// The first matching entry wins and only the beginning counts, so a clip "enemy-laser" belongs
    /// to group 4, not 2.
    /// </summary>
    static readonly (int Group, string[] Beginnings)[] ClipsByGroup =
    [
        (2, ["shot-", "laser-", "beam-", "missile", "thunder", "fire", "frost", "blade"]),
        (3, ["explosion-", "death-player"]),
        (4, ["enemy-", "breath-", "boss-shot", "boss-laser", "boss-beam", "boss-zap"]),
    ];

    sealed class Stem
    {
        /// <summary>
        /// Left and right added together, for the current window only. CompareClips clears it after
        /// use.
        /// </summary>
        public readonly float[] Sound = new float[SamplesPerFrame * FramesPerWindow];
        /// <summary>
        /// One entry for each window in which the clip was heard, with its power and that of the
        /// other clips by band.
        /// </summary>
        public readonly List<(double[] Own, double[] Others)> Moments = [];
        /// <summary>
        /// Play numbers as a set, so a sound that is mixed over many updates counts as one play.
        /// </summary>
        public readonly HashSet<long> Plays = [];
        public double Loudest;
        public bool IsHeard;
    }

    readonly List<(string Name, Dictionary<string, Stem> Stems)> battles = [];
    Dictionary<string, Stem> stems = [];
    readonly float[] frames = new float[2 * SamplesPerFrame];
    /// <summary>
    /// Running sum as it was before the clip now being reported, as interleaved stereo.
    /// </summary>
    readonly float[] sumBeforeClip = new float[2 * SamplesPerFrame];
    readonly float[] clipSum = new float[SamplesPerFrame * FramesPerWindow];
    StereoBuffer[] groups = [];
    AudioFill fill = null!;
    /// <summary>
    /// Samples per channel measured so far in this battle, always a whole number of updates between
    /// calls.
    /// </summary>
    int position;
    int limitedUpdates;
    /// <summary>
    /// Total over all battles, used for the plays per minute.
    /// </summary>
    double minutes;

    public bool IsPlaying => true;

    public void Open(int rate, AudioFill fill)
    {
        this.fill = fill;
        Audio.Listener = OnClipMixed;
    }

    public void Close() => Audio.Listener = null;

    public void Begin(string battle, int seconds)
    {
        // The list and the field share one dictionary, so what OnClipMixed adds to stems appears
        // in the report.
        battles.Add((battle, stems = []));
        // Room for exactly 60 updates per second asked for; one more would run past the end. Their
        // number is a multiple of 3, so the last window is complete too.
        groups = [.. Groups.Select(_ => new StereoBuffer(seconds * 60 * SamplesPerFrame))];
        position = limitedUpdates = 0;
        minutes += seconds / 60.0;
    }

    /// <summary>Share of the battle that was too loud for the device, so that the mixer turned it down.</summary>
    public double LimitedShare => (double)limitedUpdates / (position / SamplesPerFrame);

    /// <summary>Measures the sound of one update.</summary>
    public void MeasureUpdate()
    {
        // The first clip of an update is measured against silence, so the sum of the previous
        // update must go before fill runs.
        Array.Clear(sumBeforeClip);
        fill(frames);
        for (int i = 0; i < SamplesPerFrame; i++)
        {
            groups[0].Left[position + i] = frames[2 * i];
            groups[0].Right[position + i] = frames[2 * i + 1];
        }
        // After fill, sumBeforeClip holds the sum with the last clip included, before limiting.
        // With a sum peak of 1.2, an output peak of 1.0 is below 1.07 and counts; with 1.1 the
        // limit is 0.98 and it does not. Silence never counts.
        if (FindPeak(frames) < OneDecibelLess * FindPeak(sumBeforeClip))
            limitedUpdates++;
        position += SamplesPerFrame;
        if (position / SamplesPerFrame % FramesPerWindow == 0)
            CompareClips();
    }

    static float FindPeak(float[] sound) => sound.Max(MathF.Abs);

    void OnClipMixed(string clip, long play, ReadOnlySpan<float> sum)
    {
        // Before the first Begin there are no buffers to write to.
        if (groups.Length == 0)
            return;
        if (!stems.TryGetValue(clip, out Stem? stem))
            stems[clip] = stem = new Stem();
        stem.IsHeard = true;
        stem.Plays.Add(play);
        // Array.Find returns a default tuple with group 0 when nothing matches, which the test for
        // a group above 0 turns into 5.
        StereoBuffer group = groups[
            clip == Audio.MusicName ? 1
            : Array.Find(ClipsByGroup, member => member.Beginnings.Any(clip.StartsWith)) is { Group: > 0 } known
                ? known.Group
            : 5
        ];
        // Place of this update in the window: after four updates, 4 % 3 = 1 selects the second
        // third.
        int offset = position / SamplesPerFrame % FramesPerWindow * SamplesPerFrame;
        for (int i = 0; i < SamplesPerFrame; i++)
        {
            float left = sum[2 * i] - sumBeforeClip[2 * i];
            float right = sum[2 * i + 1] - sumBeforeClip[2 * i + 1];
            group.Left[position + i] += left;
            group.Right[position + i] += right;
            stem.Sound[offset + i] += left + right;
            clipSum[offset + i] += left + right;
        }
        // Must follow the loop, because the next clip is measured against this sum.
        sum.CopyTo(sumBeforeClip);
    }

    void CompareClips()
    {
        // The transform is linear, so subtracting a clip's spectrum from the whole gives the
        // spectrum of the others without another transform. This needs the complex values; powers
        // could not be subtracted, because phases matter.
        Complex[] whole = CalculateSpectrum(clipSum);
        foreach (Stem stem in stems.Values.Where(static stem => stem.IsHeard))
        {
            Complex[] own = CalculateSpectrum(stem.Sound);
            double[] mine = CalculatePowerByBand(own);
            double[] others = CalculatePowerByBand([.. whole.Zip(own, static (a, b) => a - b)]);
            stem.Loudest = Math.Max(stem.Loudest, mine.Sum());
            stem.Moments.Add((mine, others));
            Array.Clear(stem.Sound);
            stem.IsHeard = false;
        }
        Array.Clear(clipSum);
    }

    static double[] CalculatePowerByBand(Complex[] spectrum)
    {
        double[] bands = new double[Bands];
        // Starts at 1, since 0 Hz has no logarithm, and stops at half the size, because the upper
        // half mirrors the lower for real input.
        for (int i = 1; i < SpectrumSize / 2; i++)
        {
            // 200 Hz is one octave above 100 and falls in band 3. Floor keeps 90 Hz, at -0.46, in
            // band -1 and thus out; a plain cast would put it in band 0.
            int band = (int)
                Math.Floor(BandsPerOctave * Math.Log2(i * (double)SoundClip.SampleRate / SpectrumSize / LowestHz));
            if (band is >= 0 and < Bands)
                bands[band] += spectrum[i].Real * spectrum[i].Real + spectrum[i].Imaginary * spectrum[i].Imaginary;
        }
        return bands;
    }

    /// <summary>
    /// Radix-2 fast Fourier transform, which requires SpectrumSize to be a power of two.
    /// </summary>
    static Complex[] CalculateSpectrum(float[] sound)
    {
        Complex[] values = new Complex[SpectrumSize];
        int bits = BitOperations.Log2(SpectrumSize);
        for (int i = 0; i < SpectrumSize; i++)
        {
            // Reverses the 11 bits of the index, so sample 1 goes to place 1024. The passes below
            // then leave the result in natural order.
            int mirrored = 0;
            for (int bit = 0; bit < bits; bit++)
                mirrored |= (i >> bit & 1) << (bits - 1 - bit);
            // The Hann window fades both ends to zero, so that the cut edges do not smear energy
            // into other bands.
            values[mirrored] = sound[i] * (0.5 - 0.5 * Math.Cos(2 * Math.PI * i / SpectrumSize));
        }
        // Each pass joins pairs of spectra of length half into one of twice the length, from 1 up
        // to 1024.
        for (int half = 1; half < SpectrumSize; half *= 2)
        {
            for (int turn = 0; turn < half; turn++)
            {
                Complex rotation = Complex.FromPolarCoordinates(1, -Math.PI * turn / half);
                for (int i = turn; i < SpectrumSize; i += 2 * half)
                {
                    Complex other = values[i + half] * rotation;
                    (values[i], values[i + half]) = (values[i] + other, values[i] - other);
                }
            }
        }
        return values;
    }

    /// <summary>
    /// Covers the battle begun last, in the order of Groups.
    /// </summary>
    public IEnumerable<float> MeasureLoudness() => groups.Select(Mastering.MeasureLoudness);

    public IEnumerable<string> CreateClipReport()
    {
        yield return $"{"dB", -24}{string.Join("", battles.Select(static battle => $"{battle.Name, 11}"))} plays/min  on small speakers";
        foreach (
            string clip in battles
                .SelectMany(static battle =>
                    battle.Stems.Where(static stem => stem.Value.Loudest > Silence).Select(static stem => stem.Key)
                )
                .Distinct()
                .Order()
        )
        {
            // One entry per battle, null where the clip was not heard, which keeps the columns
            // aligned.
            Stem?[] clipStems = [.. battles.Select(battle => battle.Stems.GetValueOrDefault(clip))];
            double plays = clipStems.Sum(static stem => stem?.Plays.Count ?? 0) / minutes;
            double[] whole = SumPower(clipStems.OfType<Stem>());
            // Judged by band centres: band 4 at 283 Hz is left out and band 5 at 356 Hz counts.
            // Half of the energy prints as -3 dB.
            double smallSpeakerShare =
                whole.Where(static (_, band) => GetFrequency(band) >= SmallSpeakerLowestHz).Sum() / whole.Sum();
            yield return $"{clip, -24}{string.Join("", clipStems.Select(static stem => $"{(stem is not { Loudest: > Silence } ? "" : $"{CalculateProminence(stem):+0;-0;0}"), 11}"))}{plays, 10:0.0}{ToDecibels(smallSpeakerShare), 19:0}";
        }
    }

    static double[] SumPower(IEnumerable<Stem> stems)
    {
        double[] sum = new double[Bands];
        foreach ((double[] own, _) in stems.SelectMany(static stem => stem.Moments))
        {
            for (int band = 0; band < Bands; band++)
                sum[band] += own[band];
        }
        return sum;
    }

    static double CalculateProminence(Stem stem)
    {
        double[] own = new double[Bands];
        double[] others = new double[Bands];
        foreach ((double[] mine, double[] rest) in stem.Moments)
        {
            for (int band = 0; band < Bands; band++)
            {
                own[band] = own[band] + mine[band];
                others[band] = others[band] + rest[band];
            }
        }
        // Powers are summed over all moments before dividing, so loud moments weigh more than
        // faint ones. Weak bands are skipped, as a trace of energy in an otherwise empty band
        // would seem to stand out. Power 4 against 1 gives +6 dB, 1 against 2 gives -3; the small
        // addend prevents a division by zero.
        return Enumerable
            .Range(0, Bands)
            .Where(band => own[band] > MinBandShare * own.Sum())
            .Max(band => ToDecibels(own[band] / (others[band] + 1e-9)));
    }

    static double GetFrequency(int band) => LowestHz * Math.Pow(2, (band + 0.5) / BandsPerOctave);

    /// <summary>
    /// The lower bound keeps the logarithm finite, so no power prints as -120.
    /// </summary>
    static double ToDecibels(double power) => 10 * Math.Log10(Math.Max(power, 1e-12));
}
