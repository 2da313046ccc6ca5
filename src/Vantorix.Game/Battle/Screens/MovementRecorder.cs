using System.Collections;

namespace Vantorix.Game;

/// <summary>Records how an object moves, one point per frame, and plays this forwards or backwards.</summary>
public class MovementRecorder : Component
{
    /// <summary>
    /// Whether time is being rewound, from the start of the recording until the objects are back. The ship cannot move
    /// meanwhile.
    /// </summary>
    public static bool IsRewindActive;

    /// <summary>Whether physics no longer moves the object once a recording has been played.</summary>
    public bool ShouldSuspendPhysics = true;

    readonly record struct Point(Vector2 Position, float Rotation, Vector2 Scale);

    readonly List<Point> points = [];
    int shownPoint;
    Routine? currentRoutine;

    public void StartRecording()
    {
        IsRewindActive = true;
        shownPoint = 0;
        points.Clear();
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
                points.Add(new Point(Transform.Position, Transform.Rotation, Transform.LocalScale));
            yield return null;
        }
    }

    /// <param name="fromStart">Whether to begin at the start, and not at the point that was shown last.</param>
    public void PlayForward(bool fromStart) => Play(fromStart ? 0 : shownPoint, step: 1);

    /// <param name="fromEnd">Whether to begin at the end, and not at the point that was shown last.</param>
    public void PlayBackward(bool fromEnd) => Play(fromEnd ? points.Count - 1 : shownPoint, step: -1);

    void Play(int firstPoint, int step)
    {
        StopRoutine(currentRoutine);
        if (ShouldSuspendPhysics && Get<PhysicsBody>() is { } body)
        {
            body.Velocity = Vector2.Zero;
            body.Spin = 0;
            body.GravityScale = 0;
            body.IsUnaffectedByForces = true;
        }
        currentRoutine = StartRoutine(ShowPoints(firstPoint, step));
    }

    IEnumerator ShowPoints(int firstPoint, int step)
    {
        for (int i = firstPoint; i >= 0 && i < points.Count; i += step)
        {
            shownPoint = i;
            (Transform.Position, Transform.Rotation, Transform.LocalScale) = points[i];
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

    Tween? timeScaleChange;

    public void StartRecording()
    {
        if (ShouldSlowTime)
            SlowDown();
        Recorders.ForEach(static recorder => recorder.StartRecording());
    }

    void SlowDown()
    {
        timeScaleChange?.Stop();
        timeScaleChange = Tween
            .Value(1, MinTimeScale, SecondsToTurningPoint, RequestTimeScale, this)
            .Ease(Ease.InQuart)
            .OnComplete(SpeedUp);
    }

    void SpeedUp() =>
        timeScaleChange = Tween
            .Value(MinTimeScale, 1, SecondsToTurningPoint, RequestTimeScale, this)
            .Ease(Ease.OutQuart)
            .OnComplete(static () => GameSpeed.Release(TimeScaleOwner));

    static void RequestTimeScale(float scale) => GameSpeed.Request(TimeScaleOwner, scale);

    public void PlayForward(bool fromStart) => Recorders.ForEach(recorder => recorder.PlayForward(fromStart));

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
        timeScaleChange?.Stop();
        GameSpeed.Release(TimeScaleOwner);
    }
}
