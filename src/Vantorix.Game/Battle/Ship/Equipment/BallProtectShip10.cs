namespace Vantorix.Game;

/// <summary>
/// One of the balls that guard ship 10. The ship's power level at the time it appears sets its damage.
/// </summary>
public class BallProtectShip10 : Component
{
    /// <summary>Whether this ball always throws a chain of pulses when it hits.</summary>
    public bool isEvolve;
    public float dmg;

    /// <summary>All balls throw pulses while the ship is evolved at level 2 or higher.</summary>
    public bool throwsPulses => isEvolve || TheShip.Player is { IsEvolving: true, evolveLevel: >= 2 };

    protected override void OnEnable()
    {
        if (PlayerController.instanceExists)
            dmg = PlayerController.Instance.ValueAtLevel(Ship10Controller.dmgBall);
    }
}
