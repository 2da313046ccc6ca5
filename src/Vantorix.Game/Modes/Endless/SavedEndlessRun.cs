namespace Vantorix.Game;

/// <summary>
/// The endless run that the player can continue, with its state when it was saved. The values stay when the run has
/// ended, so check <see cref="Exists"/> first.
/// </summary>
static class SavedEndlessRun
{
    public static bool Exists
    {
        get => SaveData.GetBool("SaveGameNew");
        set => SaveData.SetBool("SaveGameNew", value);
    }

    public static int Lives
    {
        get => SaveData.GetInt("SaveLife");
        set => SaveData.SetInt("SaveLife", value);
    }

    /// <summary>Whether ship 10 has used its second life. Stored as 2 for yes and 1 for no.</summary>
    public static bool HasUsedSecondLife
    {
        get => ProtectedData.Get(SaveKeys.SavedShip10GunState, 1) == 2;
        set => ProtectedData.Set(SaveKeys.SavedShip10GunState, value ? 2 : 1);
    }

    /// <summary>The number of revive offers so far.</summary>
    public static int ReviveOfferCount
    {
        get => SaveData.GetInt("CountSaveMe");
        set => SaveData.SetInt("CountSaveMe", value);
    }

    /// <summary>
    /// Saved as an index from 0. The last ship stands in for one of a newer version, in which the player has flown on
    /// another device.
    /// </summary>
    public static int Ship
    {
        get => Math.Clamp(SaveData.GetInt("SaveTypeShip") + 1, 1, GameNumbers.ShipCount);
        set => SaveData.SetInt("SaveTypeShip", value - 1);
    }

    public static int Power
    {
        get => SaveData.GetInt("SavePower");
        set => SaveData.SetInt("SavePower", value);
    }

    public static int Score
    {
        get => SaveData.GetInt("SaveScore");
        set => SaveData.SetInt("SaveScore", value);
    }

    /// <summary>The remaining seconds of slow motion.</summary>
    public static float SlowMotionFuel
    {
        get => SaveData.GetFloat("SaveFuel");
        set => SaveData.SetFloat("SaveFuel", value);
    }

    /// <summary>Whether the run still has its bomb.</summary>
    public static bool HasBomb
    {
        get => SaveData.GetBool("ActiveItemBoom");
        set => SaveData.SetBool("ActiveItemBoom", value);
    }

    /// <summary>The variant of the bomb.</summary>
    public static int BombKind
    {
        get => SaveData.GetInt("SaveTypeBomb");
        set => SaveData.SetInt("SaveTypeBomb", value);
    }

    /// <summary>Whether the run still has its shield.</summary>
    public static bool HasShield
    {
        get => SaveData.GetBool("ActiveItemInvi");
        set => SaveData.SetBool("ActiveItemInvi", value);
    }

    /// <summary>The variant of the shield.</summary>
    public static int ShieldKind
    {
        get => SaveData.GetInt("SaveTypeShield");
        set => SaveData.SetInt("SaveTypeShield", value);
    }

    /// <summary>Whether the run still has its extra life.</summary>
    public static bool HasExtraLife
    {
        get => SaveData.GetBool("ActiveLife");
        set => SaveData.SetBool("ActiveLife", value);
    }

    public static bool HasPowerBooster
    {
        get => SaveData.GetBool("ActivePower");
        set => SaveData.SetBool("ActivePower", value);
    }

    public static bool HasSuperBooster
    {
        get => SaveData.GetBool("ActiveSuper");
        set => SaveData.SetBool("ActiveSuper", value);
    }

    /// <summary>Marks the selected boosters as used, because a continued run cannot use them a second time.</summary>
    public static void MarkSelectedBoostersAsUsed()
    {
        for (int i = 0; i < LoadoutBoosters.All.Length; i++)
        {
            if (LoadoutBoosters.All[i].IsSelected())
                CampaignRecords.SetEndlessBoosterUsed(i, true);
        }
    }

    public static void ClearUsedBoosters()
    {
        for (int i = 0; i < LoadoutBoosters.All.Length; i++)
            CampaignRecords.SetEndlessBoosterUsed(i, false);
    }
}
