/*
 * Collects a piece line by line and renders it to one stereo buffer. Read sends each line to the
 * current instrument or part, so instruments must precede the rows that name them, and parts the
 * play lines that list them. Render then takes the instruments one at a time: Play places their
 * notes along the play order, ApplySweeps filters them and Duck lowers them at kick beats. The
 * results are summed into a dry mix and two effect inputs, so echo and reverb run only once for
 * the whole piece. Last, the tail is wrapped or cut and the loudness set.
 */
namespace Vantorix.Engine;

/// <summary>A piece of music: instruments, parts, and the order in which the parts are played.</summary>
sealed class Score(string name) : IRecipe
{
    /// <summary>
    /// Extra time rendered after the last part, in which echo and reverb can ring out.
    /// </summary>
    const float TailSeconds = 5;

    /// <summary>Seconds of the tail that are kept if the piece does not repeat.</summary>
    const float AudibleTailSeconds = TailSeconds * 0.7f;

    /// <summary>Share of its length for which a note is held, so that equal notes in a row stay distinct.</summary>
    const float HeldShare = 0.96f;

    /// <summary>
    /// Text joins these lines, so it also reflects lines that were reported as errors and the text
    /// of a copied piece.
    /// </summary>
    readonly List<string> lines = [name];
    readonly Dictionary<string, Instrument> instruments = [];
    readonly Dictionary<string, Part> parts = [];

    /// <summary>The parts in playing order, each with the number of semitones by which it is transposed up.</summary>
    readonly List<(Part Part, int Semitones)> order = [];

    /// <summary>The instrument and the part to which the next lines of the file belong.</summary>
    Instrument? instrument;
    /// <summary>
    /// Null until the first part begins and not reset afterwards, so layers can be read only before
    /// that.
    /// </summary>
    Part? part;

    /// <summary>Beats per minute.</summary>
    float tempo = 120;

    /// <summary>Loudness in decibels relative to full scale.</summary>
    float level = -14;

    /// <summary>Delay of every second sixteenth, as a share of a sixteenth.</summary>
    float swing;

    /// <summary>Delay in sixteenths, and feedback.</summary>
    float[] echo = [3, 0.35f];

    /// <summary>Length in seconds.</summary>
    float reverb = 2.2f;
    bool once;

    public string Text => string.Join('\n', lines);

    public bool IsMusic => true;

    /// <summary>Length of a sixteenth, which is a quarter of a beat.</summary>
    float StepSeconds => 60 / tempo / 4;

    float SecondsWithoutTail => order.Sum(static p => p.Part.Steps) * StepSeconds;

    /// <summary>
    /// At tempo 120 a sixteenth lasts 0.125 s, so four bars take 64 * 0.125 = 8 s, or 11.5 s with
    /// the tail of a piece played once.
    /// </summary>
    public float Seconds => once ? SecondsWithoutTail + AudibleTailSeconds : SecondsWithoutTail;

    /// <summary>Starts with the instruments of another piece.</summary>
    public void CopyInstruments(Score other)
    {
        lines.Add(other.Text);
        // Both pieces then share the same Instrument objects. An instrument line puts a new object
        // under its name and leaves the shared one as it is.
        foreach ((string key, Instrument copied) in other.instruments)
            instruments[key] = copied;
    }

    public void Read(string[] words, SoundText text)
    {
        lines.Add(string.Join(' ', words));
        // A keyword whose condition fails, such as chords before any part, falls through to
        // ReadRowOrLayer.
        switch (words[0])
        {
            case "tempo":
                Number(ref tempo);
                break;
            case "level":
                Number(ref level);
                break;
            case "swing":
                Number(ref swing);
                break;
            case "reverb":
                Number(ref reverb);
                break;
            case "echo":
                if (text.TryNumbers(words, 2, out float[] numbers))
                    echo = numbers;
                break;
            case "once":
                once = true;
                break;
            case "instrument" when words.Length > 1:
                instruments[words[1]] = instrument = new Instrument(words[1]);
                instrument.Read(words, text);
                break;
            case "part" when words.Length == 2:
                // A repeated name replaces the entry for later lines, while places already in the
                // play order keep the earlier part.
                parts[words[1]] = part = new Part(words[1]);
                break;
            case "play":
                ReadOrder(words, text);
                break;
            case "chords" when part != null:
                part.ReadChords(words, text);
                break;
            case "sweep" when part != null:
                part.ReadSlide(part.Sweeps, words, text);
                break;
            case "fade" when part != null:
                part.ReadSlide(part.Fades, words, text);
                break;
            default:
                ReadRowOrLayer(words, text);
                break;
        }

        // Leaves the setting at its previous value if the number cannot be read.
        void Number(ref float value)
        {
            if (text.TryNumbers(words, 1, out float[] numbers))
                value = numbers[0];
        }
    }

    /// <summary>
    /// Whether a part has begun decides what the first word means: an instrument's name after that,
    /// a layer of the current instrument before.
    /// </summary>
    void ReadRowOrLayer(string[] words, SoundText text)
    {
        if (part != null && instruments.TryGetValue(words[0], out Instrument? player))
            part.ReadRow(player, words, text);
        else if (part == null && instrument != null && text.ReadLayer(words) is { } layer)
            instrument.Layers.Add(layer);
        else
            text.Error(
                part == null
                    ? $"unknown word \"{words[0]}\"; expected tempo, instrument, a wave ({string.Join(", ", LayerKeys.Waves.Keys)}) or part"
                    : $"there is no instrument \"{words[0]}\""
            );
    }

    /// <summary>
    /// Looks up parts at once, so they must be defined above this line. Several play lines add to
    /// one another, and "B+2" appends part B two semitones higher.
    /// </summary>
    void ReadOrder(string[] words, SoundText text)
    {
        foreach (string word in words.Skip(1))
        {
            string[] halves = word.Split('+');
            int semitones = 0;
            if (!parts.TryGetValue(halves[0], out Part? next))
                text.Error($"there is no part \"{halves[0]}\"");
            else if (halves.Length > 2 || (halves.Length == 2 && !int.TryParse(halves[1], out semitones)))
                text.Error($"\"{word}\" is not a part; write {halves[0]}, or {halves[0]}+2 for two semitones higher");
            else
                order.Add((next, semitones));
        }
    }

    public StereoBuffer Render()
    {
        int length = StereoBuffer.FramesIn(SecondsWithoutTail);
        int frames = length + StereoBuffer.FramesIn(TailSeconds);
        StereoBuffer dry = new(frames);
        StereoBuffer toEcho = new(frames);
        StereoBuffer toReverb = new(frames);
        StereoBuffer track = new(frames);
        float[] beats = KickEnvelope(frames);
        foreach (Instrument player in instruments.Values)
        {
            // Skips instruments that have no sound or no row in a part that is played, which is
            // common with copied ones.
            if (player.Layers.Count == 0 || !order.Exists(p => p.Part.Rows.ContainsKey(player.Name)))
                continue;
            // One buffer serves all instruments in turn, so the previous one must be erased.
            track.Clear();
            Play(player, track);
            // Ducking comes before the sums, so the inputs of echo and reverb dip at the beats
            // too.
            Duck(track, beats, player.Settings["duck"]);
            dry.Add(track, 0, 1);
            toEcho.Add(track, 0, player.Settings["echo"]);
            toReverb.Add(track, 0, player.Settings["reverb"]);
        }
        track.Clear();
        // The echo must be finished before the reverb starts, because a share of it goes into the
        // reverb as well.
        Room.Echo(toEcho, track, echo[0] * StepSeconds, echo[1], 1);
        dry.Add(track, 0, 1);
        toReverb.Add(track, 0, 0.3f);
        Room.Reverb(toReverb, dry, reverb, 1);
        // The cut keeps 3.5 of the 5 seconds of tail, so the rendered buffer is long enough for
        // it.
        StereoBuffer piece = once ? CutWithFadeOut(dry, StereoBuffer.FramesIn(Seconds)) : dry.WrapTail(length);
        // Comes last, since the steps before it change the loudness.
        Mastering.Normalise(piece, level, measureAll: true);
        return piece;
    }

    void Play(Instrument player, StereoBuffer track)
    {
        // Equal notes sound equal, so each is rendered only once.
        Dictionary<(int Note, int Steps), StereoBuffer> renderedNotes = [];
        // Steps in the parts already passed. Parts in which this instrument is silent count as
        // well.
        int start = 0;
        foreach ((Part section, int semitones) in order)
        {
            section.Fades.TryGetValue(player.Name, out Slide? fade);
            foreach (NoteEvent note in section.Rows.GetValueOrDefault(player.Name, []))
            {
                float swingDelay = (note.Step & 1) == 1 ? swing : 0;
                // With a swing of 0.2, step 3 at tempo 120 begins at 3.2 * 0.125 = 0.4 s instead
                // of 0.375 s.
                int frame = (int)((start + note.Step + swingDelay) * StepSeconds * SoundClip.Rate);
                // The fade is read once, where the note starts, so a long note keeps that level to
                // its end.
                float loudness = note.Loudness * player.Gain * (fade?.At(note.Step, section.Steps) ?? 1);
                int pitch = note.Note + semitones;
                // The key holds the transposed pitch and the length but not the loudness, which is
                // applied only when the sound is added.
                if (!renderedNotes.TryGetValue((pitch, note.Steps), out StereoBuffer? sound))
                {
                    sound = player.Play(pitch, note.Steps * StepSeconds * HeldShare);
                    renderedNotes[(pitch, note.Steps)] = sound;
                }
                track.Add(sound, frame, loudness);
            }
            start += section.Steps;
        }
        ApplySweeps(player, track);
    }

    /// <summary>Applies the filter sweeps of all parts to one instrument.</summary>
    void ApplySweeps(Instrument player, StereoBuffer track)
    {
        const int Block = 64;
        // Used in parts without a sweep. The filter keeps running there, so its state carries over
        // from part to part without a break.
        const float OpenCutoff = 18000;
        if (!order.Exists(p => p.Part.Sweeps.ContainsKey(player.Name)))
            return;
        Filter left = default;
        Filter right = default;
        int start = 0;
        for (int index = 0; index < order.Count; index++)
        {
            Part section = order[index].Part;
            section.Sweeps.TryGetValue(player.Name, out Slide? sweep);
            float length = section.Steps * StepSeconds;
            // The last part reaches to the end of the track, so that its tail is filtered too.
            int end =
                index == order.Count - 1 ? track.Frames : Math.Min(track.Frames, start + StereoBuffer.FramesIn(length));
            for (int from = start; from < end; from += Block)
            {
                // The cutoff is updated once per block, not for each frame. Position and length
                // are in seconds here, whereas the fades in Play count steps.
                float cutoff = sweep?.At((from - start) / (float)SoundClip.Rate, length) ?? OpenCutoff;
                left.Set(cutoff, 0.8f);
                right.Set(cutoff, 0.8f);
                for (int i = from; i < Math.Min(end, from + Block); i++)
                {
                    track.Left[i] = left.LowPass(track.Left[i]);
                    track.Right[i] = right.LowPass(track.Right[i]);
                }
            }
            start = end;
        }
    }

    /// <summary>Returns an envelope that is 1 at each beat of the instrument called "kick" and then falls.</summary>
    float[] KickEnvelope(int frames)
    {
        float[] beats = new float[frames];
        int start = 0;
        foreach ((Part section, _) in order)
        {
            // Each note of the row counts as a full beat, however loud it is.
            foreach (NoteEvent note in section.Rows.GetValueOrDefault("kick", []))
                beats[(int)((start + note.Step) * StepSeconds * SoundClip.Rate)] = 1;
            start += section.Steps;
        }
        // The envelope falls to about 37 % in 0.09 s and to about 14 % in 0.18 s.
        float decay = MathF.Exp(-1 / (0.09f * SoundClip.Rate));
        for (int i = 1; i < frames; i++)
            beats[i] = Math.Max(beats[i], beats[i - 1] * decay);
        return beats;
    }

    /// <summary>
    /// A depth of 0.6 leaves 40 % of the volume on the beat, and about 78 % once the envelope is
    /// down to 0.37.
    /// </summary>
    static void Duck(StereoBuffer track, float[] beats, float depth)
    {
        if (depth <= 0)
            return;
        for (int i = 0; i < track.Frames; i++)
        {
            float gain = 1 - depth * beats[i];
            track.Left[i] *= gain;
            track.Right[i] *= gain;
        }
    }

    /// <summary>Cuts a sound to this length, and fades it out in its last second.</summary>
    static StereoBuffer CutWithFadeOut(StereoBuffer sound, int frames)
    {
        const int Fade = SoundClip.Rate;
        StereoBuffer cut = new(frames);
        for (int i = 0; i < frames; i++)
        {
            // Stays at 1 until one second before the end, is 0.5 half a second before it and
            // nearly 0 in the last frame. The cast prevents an integer division.
            float gain = Math.Min(1, (float)(frames - i) / Fade);
            cut.Left[i] = sound.Left[i] * gain;
            cut.Right[i] = sound.Right[i] * gain;
        }
        return cut;
    }
}
