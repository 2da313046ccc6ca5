namespace Vantorix.Game;

/// <summary>
/// A quest of the mission track, with a reward for everybody and another for players who bought the pass.
/// </summary>
public class MissionTrackQuest
{
    public int Id { get; set; }
    public string Name { get; set; } = "";
    public int Target { get; set; }
    public int RewardAmount { get; set; }
    public int RewardKind { get; set; }
    public int PassRewardAmount { get; set; }
    public int PassRewardKind { get; set; }
}
