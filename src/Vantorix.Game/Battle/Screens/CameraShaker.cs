namespace Vantorix.Game;

/// <summary>Shakes a camera while there are requests. Their intensities add up.</summary>
public sealed class CameraShaker : Component
{
    /// <summary>A shake request. Its owner keeps it, and uses it to start and stop the shake.</summary>
    public sealed class ShakeRequest
    {
        public object? Id;
        public bool IsActive = true;
        public float Intensity;
    }

    static CameraShaker? lastInstance;

    public static CameraShaker? Instance => lastInstance.IsAlive() ? lastInstance : null;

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
        foreach (ShakeRequest data in Requests)
            TotalIntensity += data.IsActive ? data.Intensity : 0;
        Vector2 offset = Angles.Direction(GameRandom.Range(0f, 360f)) * MathF.Sqrt(GameRandom.Fraction);
        CameraTransform.Position = RestingPosition + offset * (TotalIntensity * Time.Delta * 10);
    }

    public void StartShake(ShakeRequest? data)
    {
        if (data != null && !Requests.Contains(data))
            Requests.Add(data);
    }

    public void StartShake(ShakeRequest data, float time)
    {
        StartShake(data);
        CallLater(() => StopShake(data), time);
    }

    public void StopShake(ShakeRequest data)
    {
        Requests.Remove(data);
        CameraTransform.Position = RestingPosition;
    }
}
