namespace Vantorix.Game;

/// <summary>Grants energy for the first battles of a mode, once, when the player first opens it.</summary>
static class FirstVisit
{
    const string KeyPrefix = "FirstEnergy";

    public static bool HasVisited(string key) => SaveData.GetInt(KeyPrefix + key) != 0;

    public static void GrantEnergy(string mode, string key, int energy)
    {
        if (HasVisited(key))
            return;
        SaveData.SetInt(KeyPrefix + key, 1);
        GameSession.ModeToAnnounce = mode;
        RewardPopup.Instance.Show(new RewardList().Grant(RewardType.ENERGY, energy, TransactionSource.None));
    }
}
