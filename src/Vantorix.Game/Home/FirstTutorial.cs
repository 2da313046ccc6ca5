namespace Vantorix.Game;

/// <summary>Whether the player still has to play the tutorial battle, and what its end changes.</summary>
public static class FirstTutorial
{
    const string PassedKey = "firstTutorialPass";

    /// <summary>Whether this is a new player, whose first screen is the tutorial battle.</summary>
    public static bool IsDue => SaveData.GetInt(PassedKey, 0) == 0 && ProtectedData.Get(SaveKeys.CampaignLevel, 0) == 0;

    /// <summary>Takes back the boosters that were lent for the tutorial battle, and opens level 2.</summary>
    public static void Complete()
    {
        GameContext.Instance.IsTutorial = false;
        ActiveBoosters.HasPowerBooster = ActiveBoosters.HasSuperBooster = false;
        BoosterStock.PowerBoosters = BoosterStock.SuperBoosters = 0;
        SaveData.SetInt(SaveKeys.CampaignLevelCopy, 2);
        ProtectedData.Set(SaveKeys.CampaignLevel, 2);
        SaveData.SetInt(PassedKey, 1);
    }
}
