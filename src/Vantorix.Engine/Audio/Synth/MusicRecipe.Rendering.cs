namespace Vantorix.Engine;

// Renders the whole piece in advance, one instrument after the other.
sealed partial class MusicRecipe
{
    /// <summary>Share of its length for which a note is held, so that equal notes in a row stay distinct.</summary>
    const float HeldShare = 0.96f;

    /// <summary>How much of the echo is sent on to the reverb.</summary>
    const float EchoInReverb = 0.3f;

    public StereoBuffer Render()
    {
        int framesWithoutTail = StereoBuffer.SecondsToFrames(SecondsWithoutTail);
        int frames = framesWithoutTail + StereoBuffer.SecondsToFrames(TailSeconds);
        StereoBuffer mix = new(frames);
        StereoBuffer toEcho = new(frames);
        StereoBuffer toReverb = new(frames);
        StereoBuffer track = new(frames);
        float[] beats = CreateKickEnvelope(frames);
        foreach (Instrument instrument in instruments.Values)
        {
            if (instrument.Layers.Count == 0 || !playOrder.Exists(p => p.Part.Rows.ContainsKey(instrument.Name)))
                continue;
            track.Clear();
            RenderInstrument(instrument, track);
            LowerOnBeats(track, beats, instrument.Settings["duck"]);
            mix.Add(track);
            toEcho.Add(track, gain: instrument.Settings["echo"]);
            toReverb.Add(track, gain: instrument.Settings["reverb"]);
        }
        // The last track is in the mix by now, so its buffer can be used again.
        StereoBuffer echo = track;
        echo.Clear();
        EchoEffects.AddEcho(toEcho, echo, echoSteps * StepSeconds, echoFeedback, gain: 1);
        mix.Add(echo);
        toReverb.Add(echo, gain: EchoInReverb);
        EchoEffects.AddReverb(toReverb, mix, reverbSeconds, gain: 1);
        StereoBuffer piece = isPlayedOnce
            ? CutWithFadeOut(mix, StereoBuffer.SecondsToFrames(Seconds))
            : mix.LoopWithTail(framesWithoutTail);
        Mastering.Normalise(piece, loudnessDecibels, measureAll: true);
        return piece;
    }

    /// <summary>Adds everything that one instrument plays in the piece.</summary>
    void RenderInstrument(Instrument instrument, StereoBuffer track)
    {
        // Equal notes sound equal, so each is rendered only once.
        Dictionary<(int Note, int Steps), StereoBuffer> renderedNotes = [];
        int partStart = 0;
        foreach ((MusicPart part, int semitones) in playOrder)
        {
            part.VolumeFades.TryGetValue(instrument.Name, out GlidingValue? fade);
            foreach (NoteEvent note in part.Rows.GetValueOrDefault(instrument.Name, []))
            {
                bool isOffbeat = note.StartStep % 2 == 1;
                float swingDelay = isOffbeat ? swingShare : 0;
                int frame = (int)((partStart + note.StartStep + swingDelay) * StepSeconds * SoundClip.SampleRate);
                float loudness =
                    note.Loudness * instrument.Gain * (fade?.Evaluate(note.StartStep, part.StepCount) ?? 1);
                track.Add(GetSound(note.Note + semitones, note.StepCount), frame, loudness);
            }
            partStart += part.StepCount;
        }
        ApplySweeps(instrument, track);

        StereoBuffer GetSound(int note, int stepCount)
        {
            if (renderedNotes.TryGetValue((note, stepCount), out StereoBuffer? rendered))
                return rendered;
            StereoBuffer sound = instrument.RenderNote(note, stepCount * StepSeconds * HeldShare);
            renderedNotes[(note, stepCount)] = sound;
            return sound;
        }
    }

    /// <summary>Applies the filter sweeps of all parts to one instrument.</summary>
    void ApplySweeps(Instrument instrument, StereoBuffer track)
    {
        const int BlockFrames = 64;
        // Lets everything through that is heard.
        const float OpenCutoff = 18000;
        if (!playOrder.Exists(p => p.Part.FilterSweeps.ContainsKey(instrument.Name)))
            return;
        FrequencyFilter left = default;
        FrequencyFilter right = default;
        int partStart = 0;
        for (int index = 0; index < playOrder.Count; index++)
        {
            MusicPart part = playOrder[index].Part;
            part.FilterSweeps.TryGetValue(instrument.Name, out GlidingValue? sweep);
            float partSeconds = part.StepCount * StepSeconds;
            // The last part includes the tail.
            bool isLast = index == playOrder.Count - 1;
            int partEnd = isLast
                ? track.FrameCount
                : Math.Min(track.FrameCount, partStart + StereoBuffer.SecondsToFrames(partSeconds));
            for (int block = partStart; block < partEnd; block += BlockFrames)
            {
                float seconds = (block - partStart) / (float)SoundClip.SampleRate;
                float cutoff = sweep?.Evaluate(seconds, partSeconds) ?? OpenCutoff;
                int blockLength = Math.Min(BlockFrames, partEnd - block);
                ApplyLowPass(ref left, cutoff, track.Left.AsSpan(block, blockLength));
                ApplyLowPass(ref right, cutoff, track.Right.AsSpan(block, blockLength));
            }
            partStart = partEnd;
        }
    }

    static void ApplyLowPass(ref FrequencyFilter filter, float cutoff, Span<float> samples)
    {
        const float Resonance = 0.8f;
        filter.SetCutoff(cutoff, Resonance);
        for (int i = 0; i < samples.Length; i++)
            samples[i] = filter.ApplyLowPass(samples[i]);
    }

    /// <summary>Returns an envelope that is 1 at each beat of the instrument called "kick" and then falls.</summary>
    float[] CreateKickEnvelope(int frames)
    {
        const float FallSeconds = 0.09f;
        float[] beats = new float[frames];
        int partStart = 0;
        foreach ((MusicPart part, _) in playOrder)
        {
            foreach (NoteEvent note in part.Rows.GetValueOrDefault("kick", []))
                beats[(int)((partStart + note.StartStep) * StepSeconds * SoundClip.SampleRate)] = 1;
            partStart += part.StepCount;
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
