namespace Vantorix.Game;

/// <summary>One of the balls that guard ship 10. It rams as hard as the ship was strong when the ball appeared.</summary>
public class BallProtectShip10 : Component
{
    /// <summary>It throws a chain of pulses when it rams, at all times.</summary>
    public bool isEvolve;
    public float dmg;

    /// <summary>From its second evolve stage on the transformed ship lends that to the whole guard.</summary>
    public bool throwsPulses => isEvolve || TheShip.Body is { IsEvolving: true, evolveLevel: >= 2 };

    protected override void OnEnable()
    {
        if (PlayerController.instanceExists)
            dmg = PlayerController.Instance.OfLevel(Ship10Controller.dmgBall);
    }
}
