namespace Vantorix.Game;

/// <summary>Grants energy for the first battles of a mode, once, when the player first opens it.</summary>
static class FirstVisit
{
    const string KeyPrefix = "FirstEnergy";

    public static bool HasVisited(string key) => MGEncryptedData.GetInt(KeyPrefix + key) != 0;

    public static void GrantEnergy(string mode, string key, int energy)
    {
        if (HasVisited(key))
            return;
        MGEncryptedData.SetInt(KeyPrefix + key, 1);
        ItemManager.unlockedMode = mode;
        UIRewardAll.instance.Show(new RewardList().Grant(TypeRewardAll.ENERGY, energy, TransactionSource.None));
    }
}
