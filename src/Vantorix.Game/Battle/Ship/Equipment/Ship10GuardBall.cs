namespace Vantorix.Game;

/// <summary>
/// One of the balls that guard ship 10. Its damage depends on the power level that the ship had when the ball appeared.
/// </summary>
public class Ship10GuardBall : Component
{
    /// <summary>Whether this ball always throws a chain of pulses when it hits.</summary>
    public bool ShouldAlwaysThrowPulses;
    public float Damage;

    /// <summary>All balls throw pulses while the ship is evolved at level 2 or higher.</summary>
    public bool CanThrowPulses => ShouldAlwaysThrowPulses || TheShip.Player is { IsEvolved: true, EvolveStage: >= 2 };

    protected override void OnEnable()
    {
        if (PlayerController.HasInstance)
            Damage = PlayerController.Instance.Weapons.Get<Ship10Weapon>().GetValueAtPower(Ship10Guard.BallDamage);
    }
}
