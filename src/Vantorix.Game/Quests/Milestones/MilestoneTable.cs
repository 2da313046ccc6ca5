namespace Vantorix.Game;

/// <summary>
/// Rewards for spending an amount of energy: one for everybody, and one for players who bought the pass.
/// </summary>
public sealed class EnergyMilestone
{
    public int SpentEnergy;
    public Prize FreePrize = null!;
    public Prize PassPrize = null!;
}

/// <summary>A campaign level, and the rewards for winning it with the campaign pass.</summary>
public sealed class CampaignPassLevel
{
    public int Level;
    public List<Prize> Prizes = [];
}

public sealed class CampaignPassPart
{
    public List<CampaignPassLevel> Levels = [];
}

/// <summary>Rewards for spending an amount of money or crystals.</summary>
public sealed class SpendingGoal
{
    public int SpentAmount;
    public List<Prize> Prizes = [];
}

public sealed class MilestoneTable
{
    /// <summary>The amounts are dollars.</summary>
    public List<SpendingGoal> AnniversaryGoals = [];

    /// <summary>The amounts are crystals.</summary>
    public List<SpendingGoal> CrystalWeekGoals = [];

    public List<EnergyMilestone> EnergyMilestones = [];
    public List<CampaignPassPart> CampaignPassParts = [];

    public static MilestoneTable All => Assets.LoadShared<MilestoneTable>("Quests/Milestones")!;
}
