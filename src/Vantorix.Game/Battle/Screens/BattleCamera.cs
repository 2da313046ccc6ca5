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

    const int StandardSwingsPerSecond = 10;
    const float StandardRandomness = 90;

    public static BattleCamera? LastInstance;

    public static BattleCamera? Instance => LastInstance.Exists() ? LastInstance : null;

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

    /// <summary>Shakes the camera without protecting the ship.</summary>
    /// <param name="power">
    /// 1 for the standard shake. With a lower power, it is shorter, slower and weaker. 0 only ends a running shake.
    /// </param>
    public void ShakeCamera(float power)
    {
        // This exceeds the largest distance, so only a power below 0.4 makes the distance smaller.
        const float DistancePerPower = 0.5f;
        ShakeCamera(
            shouldProtectShip: false,
            seconds: power,
            distance: power * DistancePerPower,
            swingsPerSecond: (int)MathF.Round(power * StandardSwingsPerSecond),
            randomness: power * StandardRandomness
        );
    }

    /// <summary>Shakes the camera. Without arguments, this is the standard shake.</summary>
    /// <param name="shouldProtectShip">
    /// Whether nothing can damage the ship until one second after the end of the shake.
    /// </param>
    /// <param name="distance">How far the camera moves. Anything above the largest distance is cut.</param>
    /// <param name="randomness">By how many degrees a swing can deviate from the line of the shake.</param>
    public void ShakeCamera(
        bool shouldProtectShip = true,
        float seconds = 1,
        float distance = MaxShakeDistance,
        int swingsPerSecond = StandardSwingsPerSecond,
        float randomness = StandardRandomness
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
    public void ShakeContainer(
        float seconds,
        float distance,
        int swingsPerSecond = StandardSwingsPerSecond,
        float randomness = StandardRandomness
    )
    {
        if (!IsShakeAllowed)
            return;
        // Centres the camera for this frame. If it is shaking on its own, it goes on in the next one.
        Transform.LocalPosition = restingPosition;
        containerShake?.Stop();
        containerShake = Container
            .ShakePosition(seconds, MathF.Min(distance, MaxShakeDistance), swingsPerSecond, randomness)
            .OnComplete(() => containerShake = Container.TweenPosition(containerRestingPosition, ReturnSeconds));
    }

    /// <summary>Ends the shake early. The container returns to its place at once.</summary>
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
