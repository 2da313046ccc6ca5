namespace Vantorix.Game;

/// <summary>
/// A part of the snake's body. Away from the body, it aims at the ship, and a line shows where it will fire.
/// </summary>
public class SnakeNode : Component
{
    /// <summary>Half of the distance to its neighbours, before the snake's scale is applied.</summary>
    public float HalfLength = 0.23f;
    public BaseShot? Shot;
    public GameObject? WarningLine;
    public float TurnRate = 5;

    /// <summary>Visible while the node is part of the firing section.</summary>
    public GameObject? FiringMark;

    internal Vector2 NextPosition;
    internal float NextRotation;
    bool isTrackingShip;
    BossPart? part;
    Tween? flashTween;

    public bool IsDead => (part ??= Get<BossPart>()) is { IsDead: true };

    public void FlyTo(Vector2 to, float seconds)
    {
        Vector2 from = NextPosition;
        // Set at once, because objects attached to the node are placed before the snake moves its nodes.
        Transform.Rotation = NextRotation = Angles.FromDirection(to - from) + 90;
        Tween
            .Value(0, 1, seconds, progress => NextPosition = Vector2.Lerp(from, to, progress), this)
            .Ease(Ease.InOutQuad);
    }

    /// <summary>
    /// Starts or stops turning towards the ship. The line that shows where the node will fire stays visible until it
    /// does.
    /// </summary>
    public void SetAiming(bool isOn)
    {
        isTrackingShip = isOn && !IsDead;
        if (isOn)
            WarningLine?.SetActive(!IsDead);
    }

    /// <summary>Turns the node's front towards a direction, by a fraction of the remaining angle per second.</summary>
    internal void TurnTowards(Vector2 direction, float rate) =>
        NextRotation +=
            Angles.GetShortestTurn(NextRotation, Angles.FromDirection(direction) + 90) * Math.Min(1, rate * Time.Delta);

    /// <summary>Moves only the sprite. The collider stays where it is.</summary>
    public void Sway(float offsetX)
    {
        if (GetInChildren<SpriteRenderer>() is { } renderer)
            renderer.Transform.LocalPosition = renderer.Transform.LocalPosition with { X = offsetX };
    }

    public void ShowFiringMark(bool isOn) => FiringMark?.SetActive(isOn && !IsDead);

    /// <summary>Flashes the node when it returns to the body or joins it.</summary>
    public void Flash()
    {
        const float Strength = 0.8f;
        const float Seconds = 1;
        if (IsDead || GetInChildren<SpriteRenderer>() is not { } renderer)
            return;
        flashTween?.Stop();
        flashTween = Tween.Value(Strength, 0, Seconds, ShowFlash, this).Ease(Ease.InQuad);

        void ShowFlash(float strength)
        {
            renderer.Effects.Flash = strength;
            renderer.Effects.FlashColor = Color.White;
        }
    }

    protected override void OnDisable() => flashTween?.Stop(complete: true);

    public void Fire()
    {
        WarningLine?.SetActive(false);
        if (!IsDead)
            Shot?.FireShot();
    }

    protected override void Update()
    {
        if (IsDead)
        {
            WarningLine?.SetActive(false);
            FiringMark?.SetActive(false);
        }
        if (isTrackingShip && TheShip.Transform is { } ship)
            TurnTowards(ship.Position - NextPosition, TurnRate);
    }
}
