namespace Vantorix.Engine;

/// <summary>
/// Plays the states of an animation on the objects below it, and calls methods of its own object's components by name
/// at the animation's events. Names without a matching method are ignored. Disabling only the component holds the pose;
/// deactivating the object restarts the animation.
/// </summary>
public sealed partial class Animator : Component
{
    /// <summary>Playback state of one layer.</summary>
    sealed class Playing(int layer)
    {
        public readonly int Layer = layer;
        public ClipState? State;
        public BoundTrack[] Tracks = [];
        public float Elapsed;
        public int NextEvent;
        public bool IsOver;

        /// <summary>Number of states started so far, which shows whether an event has started another one.</summary>
        public int Round;
    }

    /// <summary>Seconds by which an event may be early, because adding up frame times is not exact.</summary>
    const float Tolerance = 1e-5f;

    static readonly List<Animator?> Running = [];

    readonly List<Playing> layers = [];
    readonly Dictionary<ClipState, BoundTrack[]> boundTracks = [];
    int place;
    bool justEntered;

    static Animator()
    {
        World.OnPhase(Phase.Animate, AdvanceAll);
        World.OnReset(Running.Clear);
    }

    public AnimationData? Data { get; set; }

    /// <summary>0 freezes the pose.</summary>
    public float Speed { get; set; } = 1;

    /// <summary>Whether it also runs while the game is paused, as popups must.</summary>
    public bool Unscaled { get; set; }

    /// <summary>Name of the state that the first layer plays, or an empty text.</summary>
    public string State => On(0)?.State?.Name ?? "";

    protected internal override void OnEnable()
    {
        place = Running.Count;
        Running.Add(this);
        if (State == "" && Data != null)
            Play(Data.InitialState);
    }

    protected internal override void OnDisable()
    {
        if (place < Running.Count && Running[place] == this)
            Running[place] = null;
        if (!GameObject.Active)
            Reset();
    }

    protected internal override void OnSpawned() => Speed = 1;

    void Reset()
    {
        foreach (Playing playing in layers)
        {
            playing.State = null;
            playing.Round++;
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
        if (Data == null || !Data.States.TryGetValue(state, out ClipState? clip))
            return;
        layer = layer > 0 ? layer : clip.Layer;
        Playing? playing = On(layer);
        if (playing == null)
            layers.Add(playing = new Playing(layer));
        playing.State = clip;
        playing.Tracks = TracksOf(clip);
        playing.Elapsed = Math.Clamp(normalizedTime, 0, 1) * clip.Seconds;
        playing.IsOver = false;
        playing.Round++;
        playing.NextEvent = 0;
        while (playing.NextEvent < clip.Events.Count && clip.Events[playing.NextEvent].Time < playing.Elapsed)
            playing.NextEvent++;
        justEntered |= layer == 0;
        Pose(playing);
    }

    public bool HasState(string name) => Data?.States.ContainsKey(name) == true;

    public float Length(string state) =>
        Data?.States.TryGetValue(state, out ClipState? clip) == true ? clip.Seconds : 0;

    Playing? On(int layer)
    {
        foreach (Playing playing in layers)
        {
            if (playing.Layer == layer)
                return playing;
        }
        return null;
    }

    BoundTrack[] TracksOf(ClipState clip)
    {
        if (!boundTracks.TryGetValue(clip, out BoundTrack[]? tracks))
            boundTracks[clip] = tracks = [
                .. clip.Tracks.Select(track => BoundTrack.Bind(Transform, track)).OfType<BoundTrack>(),
            ];
        return tracks;
    }

    /// <summary>Animators enabled during the loop wait for the next frame; disabled ones are skipped.</summary>
    static void AdvanceAll()
    {
        int end = Running.Count;
        int kept = 0;
        for (int i = 0; i < end; i++)
        {
            if (Running[i] is { } animator)
                Guard.Run(animator, static a => ((Animator)a).Advance());
        }
        for (int i = 0; i < Running.Count; i++)
        {
            if (Running[i] is not { } animator)
                continue;
            animator.place = kept;
            Running[kept++] = animator;
        }
        Running.RemoveRange(kept, Running.Count - kept);
    }

    void Advance()
    {
        float step = (Unscaled ? Time.UnscaledDelta : Time.Delta) * Speed;
        if (step <= 0)
            return;
        if (justEntered)
        {
            justEntered = false;
            TakePendingTransition();
        }
        for (int i = 0; i < layers.Count && IsActiveAndEnabled; i++)
            Advance(layers[i], step);
    }

    void Advance(Playing playing, float step)
    {
        if (playing.State is not { } state || playing.IsOver)
            return;
        playing.Elapsed += step;
        if (!FireEvents(playing, state))
            return;
        if (playing.Elapsed >= state.Seconds && !End(playing, state))
            return;
        Pose(playing);
    }

    /// <summary>Returns false when an event has started another state or deactivated the object.</summary>
    bool FireEvents(Playing playing, ClipState state)
    {
        int round = playing.Round;
        while (
            playing.NextEvent < state.Events.Count
            && state.Events[playing.NextEvent].Time <= playing.Elapsed + Tolerance
        )
        {
            ClipEvent due = state.Events[playing.NextEvent++];
            for (int i = 0; i < GameObject.Components.Count; i++)
                GameObject.Components[i].Call(due.Method, due.Argument);
            if (playing.Round != round || !IsActiveAndEnabled)
                return false;
        }
        return true;
    }

    /// <summary>Returns false when another state has begun.</summary>
    bool End(Playing playing, ClipState state)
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
        Pose(playing);
        Play(state.Next);
        return false;
    }

    static void Pose(Playing playing)
    {
        foreach (BoundTrack track in playing.Tracks)
            track.Apply(playing.Elapsed);
    }

    /// <summary>Compiles code in advance at the start of the game. May be called from another thread.</summary>
    public static void WarmUp() => BoundTrack.WarmUp();
}
