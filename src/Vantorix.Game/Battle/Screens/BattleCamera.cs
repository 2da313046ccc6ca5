namespace Vantorix.Game;

/// <summary>
/// The rig of the battle camera: the camera, and a container around it. Each can shake on its own, and the two shakes
/// add up. Hits and explosions mostly shake the camera, and scripted scenes the container.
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

    public static BattleCamera? Instance => LastInstance.Exists() ? LastInstance : null;

    /// <summary>Settings of a shake. The default values are the game's standard shake.</summary>
    public sealed class ShakeSettings
    {
        public bool ShouldProtectShip = true;
        public float Seconds = 1;
        public float Distance = 0.5f;
        public int SwingsPerSecond = 10;
        public float Randomness = 90;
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

    /// <summary>Shakes the camera without protecting the ship. With the power 1, this is the standard shake.</summary>
    public void ShakeCamera(float power) =>
        ShakeCamera(
            shouldProtectShip: false,
            seconds: power,
            distance: power * 0.5f,
            swingsPerSecond: (int)MathF.Round(power * 10),
            randomness: power * 90
        );

    public void ShakeCamera(ShakeSettings shake) =>
        ShakeCamera(shake.ShouldProtectShip, shake.Seconds, shake.Distance, shake.SwingsPerSecond, shake.Randomness);

    /// <param name="shouldProtectShip">
    /// Whether nothing can damage the ship until one second after the end of the shake.
    /// </param>
    /// <param name="randomness">By how many degrees a swing can deviate from the line of the shake.</param>
    public void ShakeCamera(
        bool shouldProtectShip,
        float seconds,
        float distance,
        int swingsPerSecond = 10,
        float randomness = 90
    )
    {
        if (!IsShakeAllowed)
            return;
        Transform.LocalPosition = restingPosition;
        cameraShake?.Stop();
        cameraShake = Transform
            .ShakePosition(seconds, MathF.Min(distance, MaxShakeDistance), swingsPerSecond, randomness)
            .OnComplete(() => cameraShake = Transform.TweenLocalPosition(restingPosition, ReturnSeconds));
        if (shouldProtectShip && PlayerShip.HasInstance)
            PlayerShip.Instance.Protection.ExtendInvulnerability(seconds + 1);
    }

    /// <summary>Shakes the container around the camera. This never protects the ship.</summary>
    public void ShakeContainer(float seconds, float distance, int swingsPerSecond = 10, float randomness = 90)
    {
        if (!IsShakeAllowed)
            return;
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
