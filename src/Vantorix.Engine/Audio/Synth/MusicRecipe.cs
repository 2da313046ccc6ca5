namespace Vantorix.Engine;

/// <summary>A piece of music: instruments, parts, and the order in which the parts are played.</summary>
sealed class MusicRecipe(string name) : ISoundRecipe
{
    /// <summary>Time for which echo and reverb are rendered after the last note.</summary>
    const float TailSeconds = 5;

    /// <summary>Seconds of the tail that are kept if the piece does not repeat.</summary>
    const float AudibleTailSeconds = TailSeconds * 0.7f;

    /// <summary>Share of its length for which a note is held, so that equal notes in a row stay distinct.</summary>
    const float HeldShare = 0.96f;

    /// <summary>How much of the echo is sent on to the reverb.</summary>
    const float EchoInReverb = 0.3f;

    /// <summary>The name and all lines of the file, which identify the piece.</summary>
    readonly List<string> lines = [name];
    readonly Dictionary<string, Instrument> instruments = [];
    readonly Dictionary<string, MusicPart> parts = [];

    /// <summary>The parts in playing order, each with the number of semitones by which it is transposed up.</summary>
    readonly List<(MusicPart Part, int Semitones)> playOrder = [];

    /// <summary>The instrument to which the next lines of the file belong, until the first part begins.</summary>
    Instrument? currentInstrument;

    /// <summary>The part to which the next lines of the file belong.</summary>
    MusicPart? currentPart;

    float beatsPerMinute = 120;

    /// <summary>Relative to full scale.</summary>
    float loudnessDecibels = -14;

    /// <summary>Delay of every second sixteenth, as a share of a sixteenth.</summary>
    float swingShare;

    /// <summary>Delay of the echo in sixteenths.</summary>
    float echoSteps = 3;

    /// <summary>How loud each repeat of the echo is, as a share of the one before.</summary>
    float echoFeedback = 0.35f;
    float reverbSeconds = 2.2f;
    bool isPlayedOnce;

    public string Text => string.Join('\n', lines);

    public bool IsMusic => true;

    /// <summary>Length of a sixteenth, which is a quarter of a beat.</summary>
    float StepSeconds => 60 / beatsPerMinute / 4;

    float SecondsWithoutTail => playOrder.Sum(static p => p.Part.StepCount) * StepSeconds;

    public float Seconds => isPlayedOnce ? SecondsWithoutTail + AudibleTailSeconds : SecondsWithoutTail;

    /// <summary>Starts with the instruments of another piece.</summary>
    public void CopyInstruments(MusicRecipe other)
    {
        lines.Add(other.Text);
        foreach ((string key, Instrument copied) in other.instruments)
            instruments[key] = copied;
    }

    public void Read(string[] words, SoundLineReader text)
    {
        lines.Add(string.Join(' ', words));
        switch (words[0])
        {
            case "tempo":
                ReadNumber(ref beatsPerMinute);
                break;
            case "level":
                ReadNumber(ref loudnessDecibels);
                break;
            case "swing":
                ReadNumber(ref swingShare);
                break;
            case "reverb":
                ReadNumber(ref reverbSeconds);
                break;
            case "echo":
                if (text.TryReadNumbers(words, 2, out float[] stepsAndFeedback))
                {
                    echoSteps = stepsAndFeedback[0];
                    echoFeedback = stepsAndFeedback[1];
                }
                break;
            case "once":
                isPlayedOnce = true;
                break;
            case "instrument" when words.Length > 1:
                currentInstrument = new Instrument(words[1]);
                instruments[currentInstrument.Name] = currentInstrument;
                currentInstrument.Read(words, text);
                break;
            case "part" when words.Length == 2:
                currentPart = new MusicPart(words[1]);
                parts[currentPart.Name] = currentPart;
                break;
            case "play":
                ReadOrder(words, text);
                break;
            case "chords" when currentPart != null:
                currentPart.ReadChords(words, text);
                break;
            case "sweep" when currentPart != null:
                currentPart.ReadGlide(currentPart.FilterSweeps, words, text);
                break;
            case "fade" when currentPart != null:
                currentPart.ReadGlide(currentPart.VolumeFades, words, text);
                break;
            default:
                ReadRowOrLayer(words, text);
                break;
        }

        void ReadNumber(ref float value)
        {
            if (text.TryReadNumbers(words, 1, out float[] numbers))
                value = numbers[0];
        }
    }

    /// <summary>Within a part, reads the row of an instrument. Before the first part, reads a layer of one.</summary>
    void ReadRowOrLayer(string[] words, SoundLineReader text)
    {
        if (currentPart != null)
        {
            if (instruments.TryGetValue(words[0], out Instrument? player))
                currentPart.ReadRow(player, words, text);
            else
                text.Error($"there is no instrument \"{words[0]}\"");
            return;
        }
        if (currentInstrument != null && text.ReadLayer(words) is { } layer)
            currentInstrument.Layers.Add(layer);
        else
            text.Error(
                $"unknown word \"{words[0]}\"; expected tempo, instrument, a wave ({string.Join(", ", SoundLayerKeywords.Waveforms.Keys)}) or part"
            );
    }

    /// <summary>Reads "play PART PART+SEMITONES …".</summary>
    void ReadOrder(string[] words, SoundLineReader text)
    {
        foreach (string word in words.Skip(1))
        {
            string[] nameAndSemitones = word.Split('+');
            string partName = nameAndSemitones[0];
            int semitones = 0;
            bool isValid =
                nameAndSemitones.Length == 1
                || (nameAndSemitones.Length == 2 && int.TryParse(nameAndSemitones[1], out semitones));
            if (!parts.TryGetValue(partName, out MusicPart? next))
                text.Error($"there is no part \"{partName}\"");
            else if (!isValid)
                text.Error($"\"{word}\" is not a part; write {partName}, or {partName}+2 for two semitones higher");
            else
                playOrder.Add((next, semitones));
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
            if (player.Layers.Count == 0 || !playOrder.Exists(p => p.Part.Rows.ContainsKey(player.Name)))
                continue;
            track.Clear();
            RenderInstrument(player, track);
            LowerOnBeats(track, beats, player.Settings["duck"]);
            dry.Add(track);
            toEcho.Add(track, gain: player.Settings["echo"]);
            toReverb.Add(track, gain: player.Settings["reverb"]);
        }
        track.Clear();
        EchoEffects.AddEcho(toEcho, track, echoSteps * StepSeconds, echoFeedback, gain: 1);
        dry.Add(track);
        toReverb.Add(track, gain: EchoInReverb);
        EchoEffects.AddReverb(toReverb, dry, reverbSeconds, gain: 1);
        StereoBuffer piece = isPlayedOnce
            ? CutWithFadeOut(dry, StereoBuffer.FramesIn(Seconds))
            : dry.LoopWithTail(length);
        Mastering.Normalise(piece, loudnessDecibels, measureAll: true);
        return piece;
    }

    void RenderInstrument(Instrument player, StereoBuffer track)
    {
        // Equal notes sound equal, so each is rendered only once.
        Dictionary<(int Note, int Steps), StereoBuffer> renderedNotes = [];
        int start = 0;
        foreach ((MusicPart section, int semitones) in playOrder)
        {
            section.VolumeFades.TryGetValue(player.Name, out GlidingValue? fade);
            foreach (NoteEvent note in section.Rows.GetValueOrDefault(player.Name, []))
            {
                bool isOffbeat = note.StartStep % 2 == 1;
                float swingDelay = isOffbeat ? swingShare : 0;
                int frame = (int)((start + note.StartStep + swingDelay) * StepSeconds * SoundClip.SampleRate);
                float loudness = note.Loudness * player.Gain * (fade?.At(note.StartStep, section.StepCount) ?? 1);
                int pitch = note.Note + semitones;
                if (!renderedNotes.TryGetValue((pitch, note.StepCount), out StereoBuffer? sound))
                {
                    sound = player.RenderNote(pitch, note.StepCount * StepSeconds * HeldShare);
                    renderedNotes[(pitch, note.StepCount)] = sound;
                }
                track.Add(sound, frame, loudness);
            }
            start += section.StepCount;
        }
        ApplySweeps(player, track);
    }

    /// <summary>Applies the filter sweeps of all parts to one instrument.</summary>
    void ApplySweeps(Instrument player, StereoBuffer track)
    {
        const int BlockFrames = 64;
        // Lets everything through that is heard.
        const float OpenCutoff = 18000;
        const float Resonance = 0.8f;
        if (!playOrder.Exists(p => p.Part.FilterSweeps.ContainsKey(player.Name)))
            return;
        FrequencyFilter left = default;
        FrequencyFilter right = default;
        int start = 0;
        for (int index = 0; index < playOrder.Count; index++)
        {
            MusicPart section = playOrder[index].Part;
            section.FilterSweeps.TryGetValue(player.Name, out GlidingValue? sweep);
            float length = section.StepCount * StepSeconds;
            // The last part includes the tail.
            bool isLast = index == playOrder.Count - 1;
            int end = isLast ? track.FrameCount : Math.Min(track.FrameCount, start + StereoBuffer.FramesIn(length));
            for (int from = start; from < end; from += BlockFrames)
            {
                float cutoff = sweep?.At((from - start) / (float)SoundClip.SampleRate, length) ?? OpenCutoff;
                left.SetCutoff(cutoff, Resonance);
                right.SetCutoff(cutoff, Resonance);
                for (int i = from; i < Math.Min(end, from + BlockFrames); i++)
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
        const float FallSeconds = 0.09f;
        float[] beats = new float[frames];
        int start = 0;
        foreach ((MusicPart section, _) in playOrder)
        {
            foreach (NoteEvent note in section.Rows.GetValueOrDefault("kick", []))
                beats[(int)((start + note.StartStep) * StepSeconds * SoundClip.SampleRate)] = 1;
            start += section.StepCount;
        }
        float decay = MathF.Exp(-1 / (FallSeconds * SoundClip.SampleRate));
        for (int i = 1; i < frames; i++)
            beats[i] = Math.Max(beats[i], beats[i - 1] * decay);
        return beats;
    }

    /// <summary>Lowers the volume with each beat of the kick, so that the kick stands out.</summary>
    static void LowerOnBeats(StereoBuffer track, float[] beats, float depth)
    {
        if (depth <= 0)
            return;
        for (int i = 0; i < track.FrameCount; i++)
        {
            float gain = 1 - depth * beats[i];
            track.Left[i] *= gain;
            track.Right[i] *= gain;
        }
    }

    /// <summary>Cuts a sound to this length, and fades it out in its last second.</summary>
    static StereoBuffer CutWithFadeOut(StereoBuffer sound, int frames)
    {
        const int FadeFrames = SoundClip.SampleRate;
        StereoBuffer cut = new(frames);
        for (int i = 0; i < frames; i++)
        {
            float gain = Math.Min(1, (float)(frames - i) / FadeFrames);
            cut.Left[i] = sound.Left[i] * gain;
            cut.Right[i] = sound.Right[i] * gain;
        }
        return cut;
    }
}
