namespace Vantorix.Game;

/// <summary>Energy for the first battles of a mode, once, when the player first comes there.</summary>
static class FirstVisit
{
    public static void Welcome(string mode, string key, int energy)
    {
        string given = "FirstEnergy" + key;
        if (MGEncryptedData.GetInt(given) != 0)
            return;
        MGEncryptedData.SetInt(given, 1);
        ItemManager.unlockedMode = mode;
        UIRewardAll.instance.Show(new RewardList().Grant(TypeRewardAll.ENERGY, energy, TransactionSource.None));
    }
}
