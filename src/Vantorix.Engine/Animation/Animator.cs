using System.Numerics;

namespace Vantorix.Engine;

/// <summary>
/// Plays the states of its animation on the objects below it, and calls its object's components by name at their events.
/// A name that nothing answers to does nothing.
/// </summary>
public sealed partial class Animator : Component
{
    /// <summary>What one layer plays.</summary>
    sealed class Playing
    {
        public required ClipState State;
        public required BoundTrack[] Tracks;
        public float At;
        public int NextEvent;
        public bool IsOver;
    }

    static readonly List<Animator> Active = [];

    readonly SortedList<int, Playing> layers = [];
    readonly Dictionary<ClipState, BoundTrack[]> bound = [];
    readonly Dictionary<string, float> parameters = [];

    static Animator()
    {
        World.OnPhase(Phase.Animate, static () =>
        {
            for (int i = Active.Count - 1; i >= 0; i--)
            {
                if (i < Active.Count)
                    Active[i].Advance();
            }
        });
        World.OnReset(Active.Clear);
    }

    public AnimationData? Data { get; set; }

    /// <summary>0 freezes the pose.</summary>
    public float Speed { get; set; } = 1;

    /// <summary>Goes on while the game is paused, as popups must.</summary>
    public bool Unscaled { get; set; }

    /// <summary>What the first layer plays.</summary>
    public string State => layers.TryGetValue(0, out Playing? playing) ? playing.State.Name : "";

    /// <summary>How far that has come, 0 to 1.</summary>
    public float StateTime => layers.TryGetValue(0, out Playing? playing) ? playing.At / playing.State.Seconds : 0;

    protected internal override void OnEnable()
    {
        Active.Add(this);
        if (layers.Count == 0 && Data != null)
            Play(Data.First);
    }

    protected internal override void OnDisable() => Active.Remove(this);

    protected internal override void OnSpawned()
    {
        layers.Clear();
        parameters.Clear();
        Speed = 1;
    }

    /// <summary>From its start, or from a part of its length; the same state starts anew. Layer -1 is the state's own.</summary>
    public void Play(string state, int layer = 0, float normalizedTime = 0)
    {
        if (Data == null || !Data.States.TryGetValue(state, out ClipState? clip))
            return;
        float at = Math.Clamp(normalizedTime, 0, 1) * clip.Seconds;
        Playing playing = new() { State = clip, Tracks = TracksOf(clip), At = at };
        while (playing.NextEvent < clip.Events.Count && clip.Events[playing.NextEvent].At < at)
            playing.NextEvent++;
        layers[layer > 0 ? layer : clip.Layer] = playing;
        Pose(playing);
    }

    public bool HasState(string name) => Data?.States.ContainsKey(name) == true;

    public float Length(string state) => Data?.States.TryGetValue(state, out ClipState? clip) == true ? clip.Seconds : 0;

    BoundTrack[] TracksOf(ClipState clip)
    {
        if (!bound.TryGetValue(clip, out BoundTrack[]? tracks))
            bound[clip] = tracks = [.. clip.Tracks.Select(track => BoundTrack.To(Transform, track)).OfType<BoundTrack>()];
        return tracks;
    }

    void Advance()
    {
        float step = (Unscaled ? Time.UnscaledDelta : Time.Delta) * Speed;
        if (step <= 0)
            return;
        for (int i = 0; i < layers.Count && IsActiveAndEnabled; i++)
            Advance(layers.Values[i], step);
    }

    void Advance(Playing playing, float step)
    {
        if (playing.IsOver)
            return;
        playing.At += step;
        FireEvents(playing);
        if (IsCurrent(playing) && playing.At >= playing.State.Seconds)
            End(playing);
        if (IsCurrent(playing))
            Pose(playing);
    }

    /// <summary>An event may start another state or end the object.</summary>
    bool IsCurrent(Playing playing) => IsActiveAndEnabled && layers.ContainsValue(playing);

    void FireEvents(Playing playing)
    {
        List<ClipEvent> events = playing.State.Events;
        while (playing.NextEvent < events.Count && events[playing.NextEvent].At <= playing.At + 1e-5f && IsCurrent(playing))
        {
            ClipEvent due = events[playing.NextEvent++];
            for (int i = 0; i < GameObject.Components.Count; i++)
                GameObject.Components[i].Call(due.Method, due.Argument);
        }
    }

    void End(Playing playing)
    {
        if (playing.State.Loops)
        {
            playing.At %= playing.State.Seconds;
            playing.NextEvent = 0;
            FireEvents(playing);
        }
        else if (playing.State.Next != "")
        {
            Pose(playing);
            Play(playing.State.Next);
        }
        else
        {
            playing.At = playing.State.Seconds;
            playing.IsOver = true;
        }
    }

    static void Pose(Playing playing)
    {
        foreach (BoundTrack track in playing.Tracks)
            track.Apply(playing.At);
    }
}
