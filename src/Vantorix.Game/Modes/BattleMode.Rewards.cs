namespace Vantorix.Game;

/// <summary>The ship in a mode, what drops, and what happens when the player loses or wins.</summary>
public partial class BattleMode
{
    public virtual ShipRules Ship { get; } = new();

    public virtual DropRules Drops { get; } = new();
    public virtual ReviveRules Revival { get; } = new();

    /// <summary>Grants the rewards of a won battle. Returns false if the battle shows no result.</summary>
    public virtual bool HandleWin(BattleManager battle) => CampaignResult.RecordWin(battle);

    /// <summary>Records a lost battle. Returns false if it shows no result.</summary>
    public virtual bool HandleLoss(BattleManager battle) => CampaignResult.RecordLoss(battle);
}
