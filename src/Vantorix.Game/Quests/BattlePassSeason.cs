namespace Vantorix.Game;

/// <summary>
/// One season of the battle pass, with what the player has reached, bought and claimed in it. All its keys contain the
/// number of the season, so a new one starts from zero.
/// </summary>
readonly record struct BattlePassSeason(int Number)
{
    string GetKey(string name) => name + Number;

    public int Experience
    {
        get => ProtectedData.Get(GetKey(SaveKeys.BattlePassExperience));
        set => ProtectedData.Set(GetKey(SaveKeys.BattlePassExperience), value);
    }

    /// <summary>The level that the player has reached, from 1 to the last one.</summary>
    public int Level => Math.Min(BattlePassManager.Levels.Count, Experience / BattlePassManager.ExperiencePerLevel + 1);

    public bool IsPassBought
    {
        get => ProtectedData.Get(GetKey(SaveKeys.BattlePassBought)) == 1;
        set => ProtectedData.Set(GetKey(SaveKeys.BattlePassBought), value ? 1 : 0);
    }

    /// <summary>Only these keys count the levels from 0.</summary>
    string GetClaimKey(int level, bool isPassReward) =>
        GetKey(isPassReward ? SaveKeys.BattlePassPaidClaimed : SaveKeys.BattlePassFreeClaimed) + (level - 1);

    public bool IsClaimed(int level, bool isPassReward) => ProtectedData.Get(GetClaimKey(level, isPassReward)) == 1;

    public bool CanClaim(int level, bool isPassReward) =>
        level <= Level && !IsClaimed(level, isPassReward) && (!isPassReward || IsPassBought);

    /// <inheritdoc cref="BattlePassManager.Claim"/>
    public RewardList? Claim(int level, bool isPassReward)
    {
        if (!CanClaim(level, isPassReward))
            return null;
        RewardList rewards = new();
        ProtectedData.Set(GetClaimKey(level, isPassReward), 1);
        BattlePassLevel content = BattlePassManager.Levels[level - 1];
        Prize prize = isPassReward ? content.PassPrize : content.FreePrize;
        rewards.Grant(prize.Id, prize.Amount, TransactionSource.BattlePass);
        if (ProfileChangeLog.IsEnabled)
            ProfileChangeLog.Instance.LogBattlePassReward(Number, level, isPassReward, rewards.BindingToken);
        return rewards;
    }

    /// <summary>Pays everything that the player has reached in a past season, but not claimed.</summary>
    public void PayUnclaimed()
    {
        // Everybody has the first level, but only those who have played get its reward.
        if (Experience <= 0)
            return;
        for (int level = 1; level <= Level; level++)
        {
            UnclaimedRewards.Add(Claim(level, isPassReward: false));
            UnclaimedRewards.Add(Claim(level, isPassReward: true));
        }
    }
}
