using System.Collections;

namespace Vantorix.Game;

public readonly record struct MGPointInTime(Vector2 Position, float Rotation, Vector2 Scale);

/// <summary>Records an object's movement, one point per frame, and plays it forwards or backwards.</summary>
public class MGTimeBody : Component
{
    public static bool isPlayingRewind;

    /// <summary>Whether playing suspends the object's physics.</summary>
    public bool disableRig = true;
    public readonly List<MGPointInTime> points = [];

    /// <summary>Index of the point shown last.</summary>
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
            // Do not record a pause, or the rewind would last just as long.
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
        {
            body.Velocity = Vector2.Zero;
            body.Spin = 0;
            body.GravityScale = 0;
            body.Kinematic = true;
        }
        int firstIndex = Math.Clamp(from, 0, Math.Max(0, points.Count - 1));
        work = StartRoutine(PlayAll(firstIndex, step));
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

/// <summary>
/// Several objects that are recorded together. Time slows down until the turning point, and returns to normal while
/// they rewind.
/// </summary>
public class MGTimeBodyGroup : Component
{
    const string Owner = "rewind";
    const float MinTimeScale = 0.1f;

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
        twnSloMo = Tween.Value(1, MinTimeScale, recordTime, SetScale, this).Ease(Ease.InQuart).OnComplete(SpeedUp);
    }

    void SpeedUp() =>
        twnSloMo = Tween
            .Value(MinTimeScale, 1, recordTime, SetScale, this)
            .Ease(Ease.OutQuart)
            .OnComplete(static () => TimeScale.Release(Owner));

    static void SetScale(float scale) => TimeScale.Request(Owner, scale);

    public void PlayBackward(bool fromEnd) => bodies.ForEach(body => body.PlayBackward(fromEnd));

    /// <summary>Replaces the objects. The previous ones are destroyed.</summary>
    public void SetBodies(IEnumerable<MGTimeBody> newBodies)
    {
        Clear();
        bodies.AddRange(newBodies);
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
