namespace Vantorix.Game;

/// <summary>
/// Rewards for spending an amount of energy: one for everybody, and one for players who bought the pass.
/// </summary>
public sealed class EnergyMilestone
{
    public int at;
    public Prize free = null!;
    public Prize paid = null!;
}

/// <summary>A campaign level, and the rewards for winning it with the campaign pass.</summary>
public sealed class ClearedLevel
{
    public int level;
    public List<Prize> prizes = [];
}

public sealed class CampaignPart
{
    public List<ClearedLevel> rows = [];
}

/// <summary>Rewards for spending an amount of money or crystals.</summary>
public sealed class SpendingGoal
{
    public int at;
    public List<Prize> prizes = [];
}

public sealed class MilestoneTable
{
    /// <summary>The amounts are dollars for the anniversary, and crystals for the crystal week.</summary>
    public List<SpendingGoal> anniversary = [];
    public List<SpendingGoal> crystals = [];

    public List<EnergyMilestone> energy = [];
    public List<CampaignPart> campaign = [];

    public static MilestoneTable All => Assets.Data<MilestoneTable>("Quests/Milestones")!;
}
