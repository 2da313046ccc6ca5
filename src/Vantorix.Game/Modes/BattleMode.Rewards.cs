namespace Vantorix.Game;

/// <summary>The ship in a mode, what drops, and what happens when the player loses or wins.</summary>
public partial class BattleMode
{
    public virtual ShipRules Ship { get; } = new();

    public virtual DropRules Drops { get; } = new();
    public virtual ReviveRules Revival { get; } = new();

    /// <summary>Returns the counter for the crystals of a defeated boss. Null if bosses drop none.</summary>
    /// <param name="boss">The boss that was announced last.</param>
    public virtual CrystalCounter? FindCrystalCounter(BattleBoss boss) =>
        IsEndless ? CrystalCounter.ForEndlessRun() : CrystalCounter.ForLevel(CurrentBattle.CampaignDifficulty);

    /// <summary>The number of the current roll for an evolve stone. Each wave has one.</summary>
    public virtual int CurrentStoneRoll => LevelManager.Instance.WaveNumber;

    /// <summary>Returns the chance of an evolve stone in percent, without the player's bonuses.</summary>
    public virtual float GetStoneChance(EvolveStoneDrops stones, int roll) => 0;

    /// <summary>Multiplies the experience that ships gain in flight, and its limits.</summary>
    public virtual int ExperienceFactor => 1;

    /// <summary>Drops a power-up, or something else if the ship has no power levels.</summary>
    public virtual void DropPowerUp(Vector2 position) => Pools.Spawn<Pickup>("Bonus", position).SetType(Pickup.PowerUp);

    /// <summary>Grants the rewards of a won battle. Returns false if the battle shows no result.</summary>
    public virtual bool HandleWin(BattleManager battle) => CampaignResult.RecordWin(battle);

    /// <summary>Records a lost battle. Returns false if it shows no result.</summary>
    public virtual bool HandleLoss(BattleManager battle) => CampaignResult.RecordLoss(battle);
}
