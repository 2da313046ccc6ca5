namespace Vantorix.Game;

/// <summary>So much energy, and what it pays: to everybody, and with the pass.</summary>
public sealed class EnergyMilestone
{
    public int at;
    public Prize free = null!, paid = null!;
}

/// <summary>A level of the campaign, and what its win pays with the pass.</summary>
public sealed class ClearedLevel
{
    public int level;
    public List<Prize> prizes = [];
}

public sealed class CampaignPart
{
    public List<ClearedLevel> rows = [];
}

/// <summary>So much spent, and what it pays.</summary>
public sealed class SpendingGoal
{
    public int at;
    public List<Prize> prizes = [];
}

public sealed class MilestoneTable
{
    /// <summary>In dollars of the store, and in crystals.</summary>
    public List<SpendingGoal> anniversary = [], crystals = [];

    public List<EnergyMilestone> energy = [];
    public List<CampaignPart> campaign = [];

    public static MilestoneTable All => Assets.Data<MilestoneTable>("Quests/Milestones")!;
}
