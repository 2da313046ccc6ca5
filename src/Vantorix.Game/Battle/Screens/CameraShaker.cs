namespace Vantorix.Game;

/// <summary>
/// Shakes the camera of the roguelite mode, where several skills may do so at once. It shakes while there are requests,
/// and their intensities add up.
/// </summary>
public sealed class CameraShaker : Component
{
    /// <summary>A shake request. Its owner keeps it, and uses it to start and stop the shake.</summary>
    public sealed class ShakeRequest
    {
        /// <summary>Six times the greatest distance that the camera moves, in world units.</summary>
        public float Intensity;
    }

    static CameraShaker? lastInstance;

    public static CameraShaker? Instance => lastInstance.Exists() ? lastInstance : null;

    public Transform CameraTransform = null!;
    public Vector2 RestingPosition;
    public readonly List<ShakeRequest> Requests = [];
    public float TotalIntensity;

    protected override void Wake()
    {
        if (Instance != null)
        {
            GameObject.Destroy();
            return;
        }
        lastInstance = this;
        CameraTransform ??= Transform;
        RestingPosition = CameraTransform.Position;
    }

    protected override void Update()
    {
        if (Requests.Count == 0)
            return;
        TotalIntensity = 0;
        foreach (ShakeRequest request in Requests)
            TotalIntensity += request.Intensity;
        Vector2 randomOffset = Angles.ToDirection(GameRandom.Range(0f, 360f)) * MathF.Sqrt(GameRandom.Fraction);
        // The time is a sixtieth of a second, but 0 during a pause, when the camera must not shake.
        CameraTransform.Position = RestingPosition + randomOffset * (TotalIntensity * Time.Delta * 10);
    }

    public void StartShake(ShakeRequest? request)
    {
        if (request != null && !Requests.Contains(request))
            Requests.Add(request);
    }

    public void StartShake(ShakeRequest request, float seconds)
    {
        StartShake(request);
        CallLater(() => StopShake(request), seconds);
    }

    public void StopShake(ShakeRequest request)
    {
        Requests.Remove(request);
        CameraTransform.Position = RestingPosition;
    }
}
