namespace Vantorix.Game;

/// <summary>
/// The endless run that the player can continue, with its state when it was saved. The values stay when the run has
/// ended, so check <see cref="Exists"/> first.
/// </summary>
static class SavedEndlessRun
{
    public static bool Exists
    {
        get => MGEncryptedData.GetBool("SaveGameNew");
        set => MGEncryptedData.SetBool("SaveGameNew", value);
    }

    public static int Lives
    {
        get => MGEncryptedData.GetInt("SaveLife");
        set => MGEncryptedData.SetInt("SaveLife", value);
    }

    /// <summary>Whether ship 10 has used its second life. Stored as 2 for yes and 1 for no.</summary>
    public static bool HasUsedSecondLife
    {
        get => DecodeData.Get(SaveKeys.STATE_GUN10_ENDLESS, 1) == 2;
        set => DecodeData.Set(SaveKeys.STATE_GUN10_ENDLESS, value ? 2 : 1);
    }

    /// <summary>The number of revive offers so far.</summary>
    public static int ReviveOffers
    {
        get => MGEncryptedData.GetInt("CountSaveMe");
        set => MGEncryptedData.SetInt("CountSaveMe", value);
    }

    /// <summary>The index of the ship, from 0.</summary>
    public static int Ship
    {
        get => MGEncryptedData.GetInt("SaveTypeShip");
        set => MGEncryptedData.SetInt("SaveTypeShip", value);
    }

    public static int Power
    {
        get => MGEncryptedData.GetInt("SavePower");
        set => MGEncryptedData.SetInt("SavePower", value);
    }

    public static int Score
    {
        get => MGEncryptedData.GetInt("SaveScore");
        set => MGEncryptedData.SetInt("SaveScore", value);
    }

    /// <summary>The remaining seconds of slow motion.</summary>
    public static float SlowMotionFuel
    {
        get => MGEncryptedData.GetFloat("SaveFuel");
        set => MGEncryptedData.SetFloat("SaveFuel", value);
    }

    /// <summary>Whether the run still has its bomb. <see cref="BombKind"/> is its variant.</summary>
    public static bool HasBomb
    {
        get => MGEncryptedData.GetBool("ActiveItemBoom");
        set => MGEncryptedData.SetBool("ActiveItemBoom", value);
    }

    public static int BombKind
    {
        get => MGEncryptedData.GetInt("SaveTypeBomb");
        set => MGEncryptedData.SetInt("SaveTypeBomb", value);
    }

    /// <summary>Whether the run still has its shield. <see cref="ShieldKind"/> is its variant.</summary>
    public static bool HasShield
    {
        get => MGEncryptedData.GetBool("ActiveItemInvi");
        set => MGEncryptedData.SetBool("ActiveItemInvi", value);
    }

    public static int ShieldKind
    {
        get => MGEncryptedData.GetInt("SaveTypeShield");
        set => MGEncryptedData.SetInt("SaveTypeShield", value);
    }

    /// <summary>Whether the run still has its extra life.</summary>
    public static bool HasExtraLife
    {
        get => MGEncryptedData.GetBool("ActiveLife");
        set => MGEncryptedData.SetBool("ActiveLife", value);
    }

    public static bool HasPowerBooster
    {
        get => MGEncryptedData.GetBool("ActivePower");
        set => MGEncryptedData.SetBool("ActivePower", value);
    }

    public static bool HasSuperBooster
    {
        get => MGEncryptedData.GetBool("ActiveSuper");
        set => MGEncryptedData.SetBool("ActiveSuper", value);
    }
}
