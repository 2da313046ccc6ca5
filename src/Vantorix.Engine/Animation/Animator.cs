namespace Vantorix.Engine;

/// <summary>
/// Plays the states of an animation on the objects below it, and calls methods of its own object's components by name
/// at the animation's events. Names without a matching method are ignored. Disabling only the component holds the pose;
/// deactivating the object restarts the animation.
/// </summary>
public sealed partial class Animator : Component
{
    /// <summary>What one layer plays, and how far it is.</summary>
    sealed class LayerPlayback(int layer)
    {
        public readonly int Layer = layer;
        public AnimationState? State;
        public BoundTrack[] Tracks = [];

        /// <summary>Seconds since the state or its last repetition began.</summary>
        public float Elapsed;

        /// <summary>Index of the state's next event.</summary>
        public int NextEvent;
        public bool IsOver;

        /// <summary>Number of states started so far, which shows whether an event has started another one.</summary>
        public int StartedStateCount;
    }

    /// <summary>Seconds by which an event may be early, because adding up frame times is not exact.</summary>
    const float TimeTolerance = 1e-5f;

    /// <summary>All enabled animators. One that is disabled leaves a null until the end of the next update.</summary>
    static readonly List<Animator?> Running = [];

    readonly List<LayerPlayback> layers = [];
    readonly Dictionary<AnimationState, BoundTrack[]> boundTracks = [];

    /// <summary>Index of this animator in <see cref="Running"/>.</summary>
    int runningIndex;

    /// <summary>Whether the first layer has begun a state, which a pending transition may leave at once.</summary>
    bool hasNewState;

    static Animator()
    {
        World.OnPhase(FramePhase.Animate, AdvanceAll);
        World.OnReset(Running.Clear);
    }

    public AnimationData? Data { get; set; }

    /// <summary>0 freezes the pose.</summary>
    public float Speed { get; set; } = 1;

    /// <summary>Whether it also runs while the game is paused, as popups must.</summary>
    public bool CanRunWhilePaused { get; set; }

    /// <summary>Name of the state that the first layer plays, or an empty text.</summary>
    public string State => PlaybackOnLayer(0)?.State?.Name ?? "";

    protected internal override void OnEnable()
    {
        runningIndex = Running.Count;
        Running.Add(this);
        if (State == "" && Data != null)
            Play(Data.InitialState);
    }

    protected internal override void OnDisable()
    {
        if (runningIndex < Running.Count && Running[runningIndex] == this)
            Running[runningIndex] = null;
        if (!GameObject.Active)
            Reset();
    }

    protected internal override void OnSpawned() => Speed = 1;

    void Reset()
    {
        foreach (LayerPlayback playing in layers)
        {
            playing.State = null;
            playing.StartedStateCount++;
        }
        parameters.Clear();
        triggers.Clear();
    }

    /// <summary>
    /// Plays a state from its start, or from <paramref name="normalizedTime"/> (0 to 1), even if it is already playing.
    /// A state may define its own layer, which is used if <paramref name="layer"/> is 0.
    /// </summary>
    public void Play(string state, int layer = 0, float normalizedTime = 0)
    {
        if (Data == null || !Data.States.TryGetValue(state, out AnimationState? clip))
            return;
        layer = layer > 0 ? layer : clip.Layer;
        LayerPlayback? playing = PlaybackOnLayer(layer);
        if (playing == null)
        {
            playing = new LayerPlayback(layer);
            layers.Add(playing);
        }
        playing.State = clip;
        playing.Tracks = TracksOf(clip);
        playing.Elapsed = Math.Clamp(normalizedTime, 0, 1) * clip.Seconds;
        playing.IsOver = false;
        playing.StartedStateCount++;
        playing.NextEvent = 0;
        while (playing.NextEvent < clip.Events.Count && clip.Events[playing.NextEvent].Time < playing.Elapsed)
            playing.NextEvent++;
        hasNewState |= layer == 0;
        ApplyPose(playing);
    }

    public bool HasState(string name) => Data?.States.ContainsKey(name) == true;

    public float SecondsOf(string state) =>
        Data?.States.TryGetValue(state, out AnimationState? clip) == true ? clip.Seconds : 0;

    LayerPlayback? PlaybackOnLayer(int layer)
    {
        foreach (LayerPlayback playing in layers)
        {
            if (playing.Layer == layer)
                return playing;
        }
        return null;
    }

    BoundTrack[] TracksOf(AnimationState clip)
    {
        if (boundTracks.TryGetValue(clip, out BoundTrack[]? known))
            return known;
        BoundTrack[] tracks = [.. clip.Tracks.Select(track => BoundTrack.Bind(Transform, track)).OfType<BoundTrack>()];
        boundTracks[clip] = tracks;
        return tracks;
    }

    /// <summary>Animators enabled during the loop wait for the next frame; disabled ones are skipped.</summary>
    static void AdvanceAll()
    {
        int end = Running.Count;
        for (int i = 0; i < end; i++)
        {
            if (Running[i] is { } animator)
                SafeCall.Run(animator, static a => ((Animator)a).Advance());
        }
        CloseGaps();
    }

    /// <summary>Moves the running animators together, into the places of those that were disabled.</summary>
    static void CloseGaps()
    {
        int kept = 0;
        for (int i = 0; i < Running.Count; i++)
        {
            if (Running[i] is not { } animator)
                continue;
            animator.runningIndex = kept;
            Running[kept] = animator;
            kept++;
        }
        Running.RemoveRange(kept, Running.Count - kept);
    }

    void Advance()
    {
        float step = (CanRunWhilePaused ? Time.DeltaIncludingPauses : Time.Delta) * Speed;
        if (step <= 0)
            return;
        if (hasNewState)
        {
            hasNewState = false;
            TakePendingTransition();
        }
        for (int i = 0; i < layers.Count && IsActiveAndEnabled; i++)
            Advance(layers[i], step);
    }

    void Advance(LayerPlayback playing, float step)
    {
        if (playing.State is not { } state || playing.IsOver)
            return;
        playing.Elapsed += step;
        if (!FireEvents(playing, state))
            return;
        if (playing.Elapsed >= state.Seconds && !HandleStateEnd(playing, state))
            return;
        ApplyPose(playing);
    }

    /// <summary>Returns false when an event has started another state or deactivated the object.</summary>
    bool FireEvents(LayerPlayback playing, AnimationState state)
    {
        int startedBefore = playing.StartedStateCount;
        while (playing.NextEvent < state.Events.Count)
        {
            AnimationEvent next = state.Events[playing.NextEvent];
            bool isDue = next.Time <= playing.Elapsed + TimeTolerance;
            if (!isDue)
                break;
            playing.NextEvent++;
            for (int i = 0; i < GameObject.Components.Count; i++)
                GameObject.Components[i].Call(next.Method, next.Argument);
            bool hasOtherState = playing.StartedStateCount != startedBefore;
            if (hasOtherState || !IsActiveAndEnabled)
                return false;
        }
        return true;
    }

    /// <summary>Returns false when another state has begun.</summary>
    bool HandleStateEnd(LayerPlayback playing, AnimationState state)
    {
        if (state.Loops)
        {
            playing.Elapsed %= state.Seconds;
            playing.NextEvent = 0;
            return FireEvents(playing, state);
        }
        playing.Elapsed = state.Seconds;
        playing.IsOver = true;
        if (state.Next == "")
            return true;
        ApplyPose(playing);
        Play(state.Next);
        return false;
    }

    static void ApplyPose(LayerPlayback playing)
    {
        foreach (BoundTrack track in playing.Tracks)
            track.Apply(playing.Elapsed);
    }

    /// <summary>Compiles code in advance at the start of the game. May be called from another thread.</summary>
    public static void CompileInAdvance() => BoundTrack.CompileInAdvance();
}
