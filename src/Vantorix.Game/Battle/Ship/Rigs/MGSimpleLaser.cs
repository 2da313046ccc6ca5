namespace Vantorix.Game;

/// <summary>Lets a thin beam burn what ends it, as long as the ship may fire.</summary>
public sealed class MGSimpleLaser : Component
{
    /// <summary>Its own, unless it was set.</summary>
    public ShipBeam line = null!;

    /// <summary>Damage a second, and what every power level of the ship adds to it.</summary>
    public float dps = 1, powerBonusMult;

    protected override void Wake() => line ??= Get<ShipBeam>()!;

    protected override void Update()
    {
        if (line.Struck is { } struck && PlayerController.Instance is var ship && !ship.GetShootBanned())
            Strikes.Strike(struck, BulletController.WithCards(dps + powerBonusMult * ship.levelBull) * Time.Delta);
    }
}
