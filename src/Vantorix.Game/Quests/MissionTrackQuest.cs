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

    /// <summary>1 to 10 are evolve stones, the others <see cref="MissionTrack.RewardsAfterStones"/>.</summary>
    public int RewardKind { get; set; }
    public int PassRewardAmount { get; set; }

    /// <summary>Numbered like <see cref="RewardKind"/>.</summary>
    public int PassRewardKind { get; set; }
}
