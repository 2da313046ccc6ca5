namespace Vantorix.Game;

/// <summary>A quest of the day.</summary>
public class DailyQuest
{
    public int id { get; set; }
    public string name { get; set; } = "";
    public int reward { get; set; }
    public int require { get; set; }
    public int go { get; set; }
}

/// <summary>A quest of the mission track, with the reward for everybody and the one for those who bought the pass.</summary>
public class BattlePass
{
    public int id { get; set; }
    public string name { get; set; } = "";
    public int require { get; set; }
    public int reward { get; set; }
    public int typeReward { get; set; }
    public int rewardPass { get; set; }
    public int typeRewardPass { get; set; }
}

// How many of a hundred players are beaten at a point of the game.

public class PVPBeat
{
    public int pointStage { get; set; }
    public float beatRate { get; set; }
}

public class EndlessBeat
{
    public int wave { get; set; }
    public float beatRate { get; set; }
}

public class CampaignBeat
{
    public float beatMedium { get; set; }
    public float beatHard { get; set; }
    public float beatCrazy { get; set; }
}
