namespace Vantorix.Game;

/// <summary>A one-time gift for creating an account, which keeps the player's progress safe.</summary>
static class AccountGift
{
    public const int Crystals = 3;
    public const int Gold = 1000;
    const string ClaimedKey = "ClaimFirstLoginFB";

    /// <summary>Whether the player would get the gift for creating an account now.</summary>
    public static bool HasGift => !PlayerAccount.IsSignedIn && SaveData.GetInt(ClaimedKey) == 0;

    /// <summary>Grants the gift, or returns null if it was claimed before.</summary>
    public static RewardList? Claim()
    {
        if (SaveData.GetInt(ClaimedKey) != 0)
            return null;
        SaveData.SetInt(ClaimedKey, 1);
        RewardList rewards = new();
        if (ProfileChangeLog.IsEnabled)
            ProfileChangeLog.Instance.LogFirstSocialSignIn(rewards.BindingToken);
        rewards
            .Grant(RewardType.Crystal, Crystals, TransactionSource.FirstLoginFB)
            .Grant(RewardType.Gold, Gold, TransactionSource.FirstLoginFB);
        SaveData.Save();
        return rewards;
    }
}
