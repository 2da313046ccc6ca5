using System.Collections;

namespace Vantorix.Game;

public readonly record struct RecordedPoint(Vector2 Position, float Rotation, Vector2 Scale);

/// <summary>Records an object's movement, one point per frame, and plays it forwards or backwards.</summary>
public class MovementRecorder : Component
{
    /// <summary>Whether something is being recorded or rewound, so that the ship cannot move.</summary>
    public static bool IsRewindActive;

    /// <summary>Whether playing suspends the object's physics.</summary>
    public bool ShouldSuspendPhysics = true;
    public readonly List<RecordedPoint> Points = [];

    /// <summary>Index of the point shown last.</summary>
    public int ShownPointIndex;

    Routine? currentRoutine;

    public void StartRecording()
    {
        IsRewindActive = true;
        ShownPointIndex = 0;
        Points.Clear();
        StopRoutine(currentRoutine);
        currentRoutine = StartRoutine(RecordEveryFrame());
    }

    public void StopRecording() => StopRoutine(currentRoutine);

    IEnumerator RecordEveryFrame()
    {
        while (true)
        {
            // Do not record a pause, or the rewind would last just as long.
            if (Time.Delta > 0)
                Points.Add(new RecordedPoint(Transform.Position, Transform.Rotation, Transform.LocalScale));
            yield return null;
        }
    }

    public void PlayForward(bool fromStart) => Play(fromStart ? 0 : ShownPointIndex, 1);

    public void PlayBackward(bool fromEnd) => Play(fromEnd ? Points.Count - 1 : ShownPointIndex, -1);

    void Play(int from, int step)
    {
        StopRoutine(currentRoutine);
        if (ShouldSuspendPhysics && Get<PhysicsBody>() is { } body)
        {
            body.Velocity = Vector2.Zero;
            body.Spin = 0;
            body.GravityScale = 0;
            body.IsUnaffectedByForces = true;
        }
        int firstIndex = Math.Clamp(from, 0, Math.Max(0, Points.Count - 1));
        currentRoutine = StartRoutine(PlayPoints(firstIndex, step));
    }

    IEnumerator PlayPoints(int from, int step)
    {
        for (int i = from; i >= 0 && i < Points.Count; i += step)
        {
            ShownPointIndex = i;
            (Transform.Position, Transform.Rotation, Transform.LocalScale) = Points[i];
            yield return null;
        }
        IsRewindActive = false;
    }
}

/// <summary>
/// Several objects that are recorded together. Time slows down until the turning point, and returns to normal while
/// they rewind.
/// </summary>
public class MovementRecorderGroup : Component
{
    const string TimeScaleOwner = "rewind";
    const float MinTimeScale = 0.1f;

    public List<MovementRecorder> Recorders = [];
    public bool ShouldSlowTime = true;

    /// <summary>Seconds until the turning point.</summary>
    public float SecondsToTurningPoint = 1.45f;
    public Tween? TimeScaleChange;

    public void StartRecording()
    {
        if (ShouldSlowTime)
            SlowDown();
        Recorders.ForEach(static recorder => recorder.StartRecording());
    }

    void SlowDown()
    {
        TimeScaleChange?.Stop();
        TimeScaleChange = Tween
            .Value(1, MinTimeScale, SecondsToTurningPoint, RequestTimeScale, this)
            .Ease(Ease.InQuart)
            .OnComplete(SpeedUp);
    }

    void SpeedUp() =>
        TimeScaleChange = Tween
            .Value(MinTimeScale, 1, SecondsToTurningPoint, RequestTimeScale, this)
            .Ease(Ease.OutQuart)
            .OnComplete(static () => GameSpeed.Release(TimeScaleOwner));

    static void RequestTimeScale(float scale) => GameSpeed.Request(TimeScaleOwner, scale);

    public void PlayBackward(bool fromEnd) => Recorders.ForEach(recorder => recorder.PlayBackward(fromEnd));

    /// <summary>Replaces the objects. The previous ones are destroyed.</summary>
    public void ReplaceRecorders(IEnumerable<MovementRecorder> newRecorders)
    {
        DestroyRecordedObjects();
        Recorders.AddRange(newRecorders);
    }

    public void DestroyRecordedObjects()
    {
        foreach (MovementRecorder recorder in Recorders)
        {
            if (recorder.Exists())
                recorder.GameObject.Destroy();
        }
        Recorders.Clear();
    }

    protected override void OnDisable()
    {
        TimeScaleChange?.Stop();
        GameSpeed.Release(TimeScaleOwner);
    }
}
