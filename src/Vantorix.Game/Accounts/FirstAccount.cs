namespace Vantorix.Game;

/// <summary>Whoever makes an account, so that his progress is safe, gets something for it, once.</summary>
static class FirstAccount
{
    public const int Crystals = 3, Gold = 1000;
    const string ClaimedKey = "ClaimFirstLoginFB";

    public static bool HasGift => !MGMonoAccount.IsSignedIn && MGEncryptedData.GetInt(ClaimedKey) == 0;

    /// <summary>None for who has had it.</summary>
    public static RewardList? Claim()
    {
        if (MGEncryptedData.GetInt(ClaimedKey) != 0)
            return null;
        MGEncryptedData.SetInt(ClaimedKey, 1);
        RewardList gift = new();
        if (UpdateProfileBehaviour.ENABLED)
            UpdateProfileBehaviour.instance.OnFirstLoginFB(gift.BindingToken);
        gift.Grant(TypeRewardAll.CRYSTAL, Crystals, TransactionSource.FirstLoginFB).Grant(TypeRewardAll.GOLD, Gold, TransactionSource.FirstLoginFB);
        MGEncryptedData.Save(false);
        return gift;
    }
}
