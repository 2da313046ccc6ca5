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

public sealed class MilestoneTable
{
    public List<EnergyMilestone> energy = [];
    public List<CampaignPart> campaign = [];

    public static MilestoneTable All => Assets.Data<MilestoneTable>("Quests/Milestones")!;
}
