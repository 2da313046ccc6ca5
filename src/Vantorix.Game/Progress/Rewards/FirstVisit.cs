namespace Vantorix.Game;

/// <summary>Grants energy for the first battles of a mode, once, when the player first opens it.</summary>
static class FirstVisit
{
    const string KeyPrefix = "FirstEnergy";

    /// <param name="key">The mode's part of the key under which its first visit is stored.</param>
    public static bool HasVisited(string key) => SaveData.GetInt(KeyPrefix + key) != 0;

    /// <param name="mode">Name of the mode. The reward popup announces it as unlocked.</param>
    public static void GrantEnergyOnce(string mode, string key, int energy)
    {
        if (HasVisited(key))
            return;
        SaveData.SetInt(KeyPrefix + key, 1);
        SessionNotices.ModeToAnnounce = mode;
        RewardPopup.Instance.Show(new RewardList().Grant(RewardType.Energy, energy, TransactionSource.None));
    }
}
