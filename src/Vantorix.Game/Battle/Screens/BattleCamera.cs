namespace Vantorix.Game;

/// <summary>
/// The rig of the battle camera. Hits and explosions shake the camera itself, animations shake the container around it,
/// and both add up.
/// </summary>
public partial class BattleCamera : Component
{
    const float ReturnSeconds = 0.3f;

    /// <summary>
    /// Largest distance of a shake. Shakes repeat about ten times a second, so a larger one would make bright images
    /// flicker over an area that can trigger seizures.
    /// </summary>
    const float MaxShakeDistance = 0.2f;

    public static BattleCamera? LastInstance;

    public static BattleCamera? Instance => LastInstance.IsAlive() ? LastInstance : null;

    /// <summary>Settings of a shake. The default values are the game's standard shake.</summary>
    public sealed class ShakeSettings
    {
        public bool IsActive;
        public bool ShouldProtectShip = true;
        public float Seconds = 1;
        public float Distance = 0.5f;
        public int SwingsPerSecond = 10;
        public float Randomness = 90;
        public bool ShouldSnap;
        public bool ShouldResetFirst = true;
    }

    public Camera Camera = null!;
    public float DefaultHalfHeight;
    public Transform Container = null!;
    public bool IsShakeAllowed = true;

    Vector2 restingPosition;
    Vector2 containerRestingPosition;
    Tween? cameraShake;
    Tween? containerShake;
    Tween? currentZoom;

    protected override void Wake()
    {
        LastInstance = this;
        Camera = GetInChildren<Camera>(true)!;
        DefaultHalfHeight = Camera.HalfHeight;
        Container = new GameObject("CameraContainer").Transform;
        Container.Position = Transform.Position;
        Transform.SetParent(Container);
        containerRestingPosition = Container.Position;
        restingPosition = Transform.LocalPosition;
    }

    public void ShakeCamera(float power) =>
        ShakeCamera(
            shouldProtectShip: false,
            seconds: power,
            distance: power * 0.5f,
            swingsPerSecond: (int)MathF.Round(power * 10),
            randomness: power * 90,
            shouldSnap: false,
            shouldResetFirst: true
        );

    public void ShakeCamera(ShakeSettings shake) =>
        ShakeCamera(
            shake.ShouldProtectShip,
            shake.Seconds,
            shake.Distance,
            shake.SwingsPerSecond,
            shake.Randomness,
            shake.ShouldSnap,
            shake.ShouldResetFirst
        );

    /// <param name="shouldProtectShip">
    /// Whether nothing can damage the ship until one second after the end of the shake.
    /// </param>
    /// <param name="shouldSnap">Has no effect.</param>
    public void ShakeCamera(
        bool shouldProtectShip,
        float seconds,
        float distance,
        int swingsPerSecond,
        float randomness,
        bool shouldSnap,
        bool shouldResetFirst
    )
    {
        if (!IsShakeAllowed)
            return;
        if (shouldResetFirst)
            Transform.LocalPosition = restingPosition;
        cameraShake?.Stop();
        cameraShake = Transform
            .ShakePosition(seconds, MathF.Min(distance, MaxShakeDistance), swingsPerSecond, randomness)
            .OnComplete(() => cameraShake = Transform.TweenLocalPosition(restingPosition, ReturnSeconds));
        if (shouldProtectShip && PlayerShip.HasInstance)
            PlayerShip.Instance.ExtendInvulnerability(seconds + 1);
    }

    /// <param name="shouldSnap">Has no effect.</param>
    public void ShakeContainer(
        float seconds,
        float distance,
        int swingsPerSecond,
        float randomness,
        bool shouldSnap,
        bool shouldResetFirst
    )
    {
        if (!IsShakeAllowed)
            return;
        if (shouldResetFirst)
            Transform.LocalPosition = restingPosition;
        containerShake?.Stop();
        containerShake = Container
            .ShakePosition(seconds, MathF.Min(distance, MaxShakeDistance), swingsPerSecond, randomness)
            .OnComplete(() => containerShake = Container.TweenPosition(containerRestingPosition, ReturnSeconds));
    }

    /// <summary>Stops the shake. The container keeps its offset until the end of its next shake.</summary>
    public void StopContainerShake() => containerShake?.Stop();

    /// <param name="factor">The visible height, as a multiple of the normal one.</param>
    public void Zoom(float factor, float seconds, bool shouldRunWhilePaused)
    {
        currentZoom?.Stop();
        currentZoom = Tween.Value(
            Camera.HalfHeight,
            DefaultHalfHeight * factor,
            seconds,
            size => Camera.HalfHeight = size,
            Camera
        );
        if (shouldRunWhilePaused)
            currentZoom.RunWhilePaused();
    }
}
