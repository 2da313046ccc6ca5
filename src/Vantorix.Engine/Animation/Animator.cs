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

        /// <summary>Number of states started so far. If an event changes it, the event has started a state.</summary>
        public int StartedStateCount;
    }

    /// <summary>Seconds by which an event may be early, because adding up frame times is not exact.</summary>
    const float TimeTolerance = 1e-5f;

    /// <summary>All enabled animators. One that is disabled leaves a null until the end of the next update.</summary>
    static readonly List<Animator?> RunningAnimators = [];

    readonly List<LayerPlayback> layers = [];
    readonly Dictionary<AnimationState, BoundTrack[]> boundTracks = [];

    /// <summary>Index of this animator in <see cref="RunningAnimators"/>.</summary>
    int runningIndex;

    /// <summary>
    /// Whether the first layer has begun a state since the last update. Parameters that are already set may end that
    /// state at once.
    /// </summary>
    bool hasNewState;

    static Animator()
    {
        World.OnPhase(FramePhase.Animate, AdvanceAll);
        World.OnReset(RunningAnimators.Clear);
    }

    public AnimationData? Data { get; set; }

    /// <summary>0 freezes the pose.</summary>
    public float Speed { get; set; } = 1;

    /// <summary>Whether it also runs while the game is paused, as popups must.</summary>
    public bool CanRunWhilePaused { get; set; }

    /// <summary>Name of the state that the first layer plays, or an empty text.</summary>
    public string State => FindPlayback(0)?.State?.Name ?? "";

    protected internal override void OnEnable()
    {
        runningIndex = RunningAnimators.Count;
        RunningAnimators.Add(this);
        if (State == "" && Data != null)
            Play(Data.InitialState);
    }

    protected internal override void OnDisable()
    {
        if (runningIndex < RunningAnimators.Count && RunningAnimators[runningIndex] == this)
            RunningAnimators[runningIndex] = null;
        if (!GameObject.IsActive)
            Reset();
    }

    protected internal override void OnSpawned() => Speed = 1;

    void Reset()
    {
        foreach (LayerPlayback playback in layers)
        {
            playback.State = null;
            playback.StartedStateCount++;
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
        if (Data == null || !Data.States.TryGetValue(state, out AnimationState? newState))
            return;
        layer = layer > 0 ? layer : newState.Layer;
        LayerPlayback? playback = FindPlayback(layer);
        if (playback == null)
        {
            playback = new LayerPlayback(layer);
            layers.Add(playback);
        }
        playback.State = newState;
        playback.Tracks = GetTracks(newState);
        playback.Elapsed = Math.Clamp(normalizedTime, 0, 1) * newState.Seconds;
        playback.IsOver = false;
        playback.StartedStateCount++;
        playback.NextEvent = FindFirstEvent(newState, playback.Elapsed);
        hasNewState |= layer == 0;
        ApplyPose(playback);
    }

    /// <summary>Returns the index of the first event that is not before the given time.</summary>
    static int FindFirstEvent(AnimationState state, float time)
    {
        int index = 0;
        while (index < state.Events.Count && state.Events[index].Time < time)
            index++;
        return index;
    }

    public bool HasState(string name) => Data?.States.ContainsKey(name) == true;

    public float GetDuration(string state) =>
        Data?.States.TryGetValue(state, out AnimationState? found) == true ? found.Seconds : 0;

    LayerPlayback? FindPlayback(int layer)
    {
        foreach (LayerPlayback playback in layers)
        {
            if (playback.Layer == layer)
                return playback;
        }
        return null;
    }

    BoundTrack[] GetTracks(AnimationState state)
    {
        if (boundTracks.TryGetValue(state, out BoundTrack[]? cached))
            return cached;
        BoundTrack[] tracks = [.. state.Tracks.Select(track => BoundTrack.Bind(Transform, track)).OfType<BoundTrack>()];
        boundTracks[state] = tracks;
        return tracks;
    }

    /// <summary>Animators enabled during the loop wait for the next frame; disabled ones are skipped.</summary>
    static void AdvanceAll()
    {
        int end = RunningAnimators.Count;
        for (int i = 0; i < end; i++)
        {
            if (RunningAnimators[i] is { } animator)
                SafeCall.Run(animator, static a => ((Animator)a).Advance());
        }
        CloseGaps();
    }

    /// <summary>Moves the running animators together, into the places of those that were disabled.</summary>
    static void CloseGaps()
    {
        int kept = 0;
        for (int i = 0; i < RunningAnimators.Count; i++)
        {
            if (RunningAnimators[i] is not { } animator)
                continue;
            animator.runningIndex = kept;
            RunningAnimators[kept] = animator;
            kept++;
        }
        RunningAnimators.RemoveRange(kept, RunningAnimators.Count - kept);
    }

    void Advance()
    {
        float step = (CanRunWhilePaused ? Time.UnscaledDelta : Time.Delta) * Speed;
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

    void Advance(LayerPlayback playback, float step)
    {
        if (playback.State is not { } state || playback.IsOver)
            return;
        playback.Elapsed += step;
        bool isStillPlaying = FireEvents(playback, state);
        if (isStillPlaying && playback.Elapsed >= state.Seconds)
            isStillPlaying = HandleStateEnd(playback, state);
        if (isStillPlaying)
            ApplyPose(playback);
    }

    /// <summary>
    /// Returns whether the state is still playing. An event may start another one or deactivate the object.
    /// </summary>
    bool FireEvents(LayerPlayback playback, AnimationState state)
    {
        int startedBefore = playback.StartedStateCount;
        while (playback.NextEvent < state.Events.Count)
        {
            AnimationEvent next = state.Events[playback.NextEvent];
            bool isDue = next.Time <= playback.Elapsed + TimeTolerance;
            if (!isDue)
                break;
            playback.NextEvent++;
            for (int i = 0; i < GameObject.Components.Count; i++)
                GameObject.Components[i].Call(next.Method, next.Argument);
            bool hasOtherState = playback.StartedStateCount != startedBefore;
            if (hasOtherState || !IsActiveAndEnabled)
                return false;
        }
        return true;
    }

    /// <summary>
    /// Repeats the state, holds its last pose or starts the next one. Returns whether it still plays.
    /// </summary>
    bool HandleStateEnd(LayerPlayback playback, AnimationState state)
    {
        if (state.Loops)
        {
            playback.Elapsed %= state.Seconds;
            playback.NextEvent = 0;
            return FireEvents(playback, state);
        }
        playback.Elapsed = state.Seconds;
        playback.IsOver = true;
        if (state.Next == "")
            return true;
        ApplyPose(playback);
        Play(state.Next);
        return false;
    }

    static void ApplyPose(LayerPlayback playback)
    {
        foreach (BoundTrack track in playback.Tracks)
            track.Apply(playback.Elapsed);
    }

    /// <summary>Compiles code in advance at the start of the game. May be called from another thread.</summary>
    public static void Precompile() => BoundTrack.Precompile();
}
