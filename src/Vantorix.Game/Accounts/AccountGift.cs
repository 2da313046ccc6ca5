namespace Vantorix.Game;

/// <summary>A one-time gift for creating an account, which keeps the player's progress safe.</summary>
static class AccountGift
{
    public const int Crystals = 3;
    public const int Gold = 1000;
    const string ClaimedKey = "ClaimFirstLoginFB";

    public static bool HasGift => !MGMonoAccount.IsSignedIn && MGEncryptedData.GetInt(ClaimedKey) == 0;

    /// <summary>Grants the gift, or returns null if it was claimed before.</summary>
    public static RewardList? Claim()
    {
        if (MGEncryptedData.GetInt(ClaimedKey) != 0)
            return null;
        MGEncryptedData.SetInt(ClaimedKey, 1);
        RewardList gift = new();
        if (UpdateProfileBehaviour.ENABLED)
            UpdateProfileBehaviour.instance.OnFirstLoginFB(gift.BindingToken);
        gift.Grant(TypeRewardAll.CRYSTAL, Crystals, TransactionSource.FirstLoginFB)
            .Grant(TypeRewardAll.GOLD, Gold, TransactionSource.FirstLoginFB);
        MGEncryptedData.Save(false);
        return gift;
    }
}
