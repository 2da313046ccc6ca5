using System.Collections;

namespace Vantorix.Game;

public readonly record struct MGPointInTime(Vector2 Position, float Rotation, Vector2 Scale);

/// <summary>Records an object's way, a point a frame, and plays it forwards or backwards.</summary>
public class MGTimeBody : Component
{
    public static bool isPlayingRewind;

    /// <summary>Playing takes the object out of the physics.</summary>
    public bool disableRig = true;
    public readonly List<MGPointInTime> points = [];

    /// <summary>The point shown last.</summary>
    public int playIndex;

    Routine? work;

    public void StartRecording()
    {
        isPlayingRewind = true;
        playIndex = 0;
        points.Clear();
        StopRoutine(work);
        work = StartRoutine(RecordAll());
    }

    public void StopRecording() => StopRoutine(work);

    IEnumerator RecordAll()
    {
        while (true)
        {
            // The way back would last as long as a pause.
            if (Time.Delta > 0)
                points.Add(new MGPointInTime(Transform.Position, Transform.Rotation, Transform.LocalScale));
            yield return null;
        }
    }

    public void PlayForward(bool fromStart) => Play(fromStart ? 0 : playIndex, 1);

    public void PlayBackward(bool fromEnd) => Play(fromEnd ? points.Count - 1 : playIndex, -1);

    void Play(int from, int step)
    {
        StopRoutine(work);
        if (disableRig && Get<Body>() is { } body)
            (body.Velocity, body.Spin, body.GravityScale, body.Kinematic) = (Vector2.Zero, 0, 0, true);
        work = StartRoutine(PlayAll(Math.Clamp(from, 0, Math.Max(0, points.Count - 1)), step));
    }

    IEnumerator PlayAll(int from, int step)
    {
        for (int i = from; i >= 0 && i < points.Count; i += step)
        {
            playIndex = i;
            (Transform.Position, Transform.Rotation, Transform.LocalScale) = points[i];
            yield return null;
        }
        isPlayingRewind = false;
    }
}

/// <summary>Several objects whose ways are recorded together. Time slows down to the turning point, and comes back with them.</summary>
public class MGTimeBodyGroup : Component
{
    const string Owner = "rewind";
    const float Slowest = 0.1f;

    public List<MGTimeBody> bodies = [];
    public bool sloMo = true;

    /// <summary>Seconds until the turning point.</summary>
    public float recordTime = 1.45f;
    public Tween? twnSloMo;

    public void StartRecording()
    {
        if (sloMo)
            SlowDown();
        bodies.ForEach(static body => body.StartRecording());
    }

    void SlowDown()
    {
        twnSloMo?.Kill();
        twnSloMo = Tween.Value(1, Slowest, recordTime, SetScale, this).Ease(Ease.InQuart).OnComplete(() =>
            twnSloMo = Tween.Value(Slowest, 1, recordTime, SetScale, this).Ease(Ease.OutQuart).OnComplete(static () => TimeScale.Release(Owner)));
    }

    static void SetScale(float scale) => TimeScale.Request(Owner, scale);

    public void PlayBackward(bool fromEnd) => bodies.ForEach(body => body.PlayBackward(fromEnd));

    /// <summary>What was recorded before is gone.</summary>
    public void SetBodies(IEnumerable<MGTimeBody> next)
    {
        Clear();
        bodies.AddRange(next);
    }

    public void Clear()
    {
        foreach (MGTimeBody body in bodies)
        {
            if (body.IsAlive())
                body.GameObject.Destroy();
        }
        bodies.Clear();
    }

    protected override void OnDisable()
    {
        twnSloMo?.Kill();
        TimeScale.Release(Owner);
    }
}
