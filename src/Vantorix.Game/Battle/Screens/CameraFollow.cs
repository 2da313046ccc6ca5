namespace Vantorix.Game;

/// <summary>
/// The rig of the battle camera. Hits and explosions shake the camera itself, animations shake the container around it,
/// and both add up.
/// </summary>
public partial class CameraFollow : Component
{
    const float ReturnSeconds = 0.3f;

    /// <summary>
    /// Largest distance of a shake. Shakes repeat about ten times a second, so a larger one would make bright images
    /// flicker over an area that can trigger seizures.
    /// </summary>
    const float MaxShakeDistance = 0.2f;

    public static CameraFollow? instance;

    public static CameraFollow? Instance => instance.IsAlive() ? instance : null;

    /// <summary>Settings of a shake. The default values are the game's standard shake.</summary>
    public sealed class CameraShakeParams
    {
        public bool active;
        public bool invulnerable = true;
        public float duration = 1;
        public float strength = 0.5f;
        public int vibrato = 10;
        public float randomness = 90;
        public bool snapping;
        public bool resetOnStart = true;
    }

    public Camera cam = null!;
    public float defaultCamSize;
    public Transform container = null!;
    public bool allowShake = true;

    Vector2 oriPos;
    Vector2 oriPosC;
    Tween? twnShake;
    Tween? twnShakeC;
    Tween? twnZoom;

    protected override void Wake()
    {
        instance = this;
        cam = GetInChildren<Camera>(true)!;
        defaultCamSize = cam.HalfHeight;
        container = new GameObject("CameraContainer").Transform;
        container.Position = Transform.Position;
        Transform.SetParent(container);
        oriPosC = container.Position;
        oriPos = Transform.LocalPosition;
    }

    public void ShakeCamera(float power) =>
        ShakeCamera(
            invulnerable: false,
            duration: power,
            strength: power * 0.5f,
            vibrato: (int)MathF.Round(power * 10),
            randomness: power * 90,
            snapping: false,
            resetOnStart: true
        );

    public void ShakeCamera(CameraShakeParams shake) =>
        ShakeCamera(
            shake.invulnerable,
            shake.duration,
            shake.strength,
            shake.vibrato,
            shake.randomness,
            shake.snapping,
            shake.resetOnStart
        );

    /// <summary>An invulnerable shake protects the ship until one second after it ends.</summary>
    public void ShakeCamera(
        bool invulnerable,
        float duration,
        float strength,
        int vibrato,
        float randomness,
        bool snapping,
        bool resetOnStart
    )
    {
        if (!allowShake)
            return;
        if (resetOnStart)
            Transform.LocalPosition = oriPos;
        twnShake?.Kill();
        twnShake = Transform
            .ShakePosition(duration, MathF.Min(strength, MaxShakeDistance), vibrato, randomness)
            .OnComplete(() => twnShake = Transform.TweenLocalPosition(oriPos, ReturnSeconds));
        if (invulnerable && Player.instanceExists)
            Player.Instance.SetInvul(duration + 1);
    }

    public void ShakeContainer(
        float duration,
        float strength,
        int vibrato,
        float randomness,
        bool snapping,
        bool resetOnStart
    )
    {
        if (!allowShake)
            return;
        if (resetOnStart)
            Transform.LocalPosition = oriPos;
        twnShakeC?.Kill();
        twnShakeC = container
            .ShakePosition(duration, MathF.Min(strength, MaxShakeDistance), vibrato, randomness)
            .OnComplete(() => twnShakeC = container.TweenPosition(oriPosC, ReturnSeconds));
    }

    /// <summary>Stops the shake. The container keeps its offset until the end of its next shake.</summary>
    public void StopShakeContainer() => twnShakeC?.Kill();

    public void Zoom(float mult, float dur, bool ignoreTimescale)
    {
        twnZoom?.Kill();
        twnZoom = Tween.Value(cam.HalfHeight, defaultCamSize * mult, dur, size => cam.HalfHeight = size, cam);
        if (ignoreTimescale)
            twnZoom.Unscaled();
    }
}
