namespace Vantorix.Game;

/// <summary>
/// A quest of the mission track, with a reward for everybody and another for players who bought the pass.
/// </summary>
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
