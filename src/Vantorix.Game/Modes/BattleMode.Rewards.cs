namespace Vantorix.Game;

/// <summary>The ship in a mode, what drops, and what happens when the player loses or wins.</summary>
public partial class BattleMode
{
    public virtual ShipRules ShipRules { get; } = new();

    /// <summary>Gives the ship what the mode provides, before it enters the battle.</summary>
    public virtual void PrepareShip(PlayerShip ship) { }

    public virtual DropRules DropRules { get; } = new();
    public virtual ReviveRules ReviveRules { get; } = new();

    /// <summary>Drops what only enemies of this mode bring, such as event coins.</summary>
    public virtual void DropExtras(Enemy enemy) { }

    public virtual void DropExtras(Rock rock) { }

    /// <summary>
    /// Returns the counter for the crystals of a defeated boss. Null if bosses drop none, as in tournaments and races.
    /// </summary>
    /// <param name="boss">The boss that was announced last.</param>
    public virtual CrystalRule? FindCrystalRule(BattleBoss boss) =>
        IsEndless ? null : CrystalRule.ForLevel(Level, CurrentBattle.CampaignDifficulty);

    /// <summary>
    /// Each time this number changes, chance decides whether an evolve stone drops. Usually, that is once in each wave.
    /// </summary>
    public virtual int StoneRollNumber => LevelManager.Instance.WaveNumber;

    /// <summary>Returns the chance of an evolve stone in percent, without the player's bonuses.</summary>
    public virtual float GetStoneChance(EvolveStoneDrops stones, int roll) => 0;

    /// <summary>Whether the result of a lost battle may show an offer from the shop.</summary>
    public virtual bool HasShopOffers => false;

    /// <summary>Multiplies the experience that ships gain in flight, and its limits.</summary>
    public virtual int ExperienceFactor => 1;

    /// <summary>Drops a power-up, or something else if the ship has no power levels.</summary>
    public virtual void DropPowerUp(Vector2 position) =>
        Pools.Spawn<Pickup>("Pickup", position).SetType(Pickup.PowerUp);

    /// <summary>Called when a hit would destroy the ship, before anything saves it.</summary>
    public virtual void OnFatalHit(PlayerShip ship) { }

    /// <summary>
    /// Called when nothing has saved the ship from a hit. Returns true if it only loses some of its health.
    /// </summary>
    public virtual bool TryLoseHealthInstead(PlayerShip ship) => false;

    /// <summary>Called when the ship is lost. Offers a revive, or ends the battle.</summary>
    public virtual void OnShipLost(BattleManager battle) => battle.OnShipLost();

    /// <summary>Records a won battle, and grants its rewards. The result comes next.</summary>
    public virtual void HandleWin(BattleManager battle) => CampaignResult.RecordWin(battle);

    /// <summary>Records a lost battle, and grants what is due all the same. The result comes next.</summary>
    public virtual void HandleLoss(BattleManager battle) => CampaignResult.RecordLoss(battle);
}
