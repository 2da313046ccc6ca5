using static Vantorix.Game.UniverseXTypes;

namespace Vantorix.Game;

/// <summary>
/// A chapter of the roguelite mode Universe X: its planet, its waves, and its rewards. The second half of the rewards
/// is only for owners of the pass.
/// </summary>
public sealed class UniverseXChapter
{
    public sealed class ChapterReward
    {
        public ChapterRewardState State;

        /// <summary>Wave that must be reached.</summary>
        public int RequiredWave;
        public bool IsPassOnly;
        public Prize Prize = new(RewardType.Crystal, 1);
    }

    public int Number;
    public Sprite? PlanetSprite;

    /// <summary>Number of the nebula in the background of the battle.</summary>
    public int NebulaNumber = 1;

    public UniverseXWaves Waves = new();
    public List<ChapterReward> Rewards = [];

    public int HighestWave;
    public int BestSeconds;
    public bool IsComplete;

    /// <summary>Whether the chapter can be played.</summary>
    public bool IsUnlocked;

    public string PlanetName => LocalizationManager.Instance.GetTextOrDefault($"universe_x_planet_{Number}", " ");

    /// <summary>The chapter's number in saves and reports, where chapters count from 0.</summary>
    internal int StoredNumber => Number - 1;

    public void ApplyPass(bool hasPass)
    {
        foreach (ChapterReward reward in Rewards.Where(static reward => reward.IsPassOnly))
        {
            if (!hasPass)
                reward.State = ChapterRewardState.NeedsPass;
            else if (reward.State == ChapterRewardState.NeedsPass)
                reward.State = ChapterRewardState.NotEarned;
        }
        MakeEarnedRewardsClaimable();
    }

    public void SetHighestWave(int wave, bool canDecrease)
    {
        if (wave <= HighestWave && !canDecrease)
            return;
        HighestWave = Math.Min(wave, UniverseXWaves.WaveCount);
        IsComplete = HighestWave >= UniverseXWaves.WaveCount;
        MakeEarnedRewardsClaimable();
    }

    void MakeEarnedRewardsClaimable()
    {
        foreach (ChapterReward reward in Rewards)
        {
            if (reward.RequiredWave <= HighestWave && reward.State == ChapterRewardState.NotEarned)
                reward.State = ChapterRewardState.Claimable;
        }
    }
}
