namespace Vantorix.Protocol;

/// <summary>
/// Reason for sending the save to the server: what the player has just done, won or paid. The operator's pages show
/// these names.
/// </summary>
public enum SaveUploadReason
{
    None = 0,
    Manual = 1,
    LevelReset = 2,
    Backup = 3,
    ForceLoad = 4,
    AppleAppLogout1 = 5,
    AppleAppLogout2 = 6,
    AppleAppLogout3 = 7,
    FbAppLogout1 = 8,
    FbAppLogout2 = 9,
    PvpSetInfo = 10,
    MatrixFree = 11,
    CraftShip = 12,
    ChestVideo = 13,
    ChestNormal = 14,
    ChestEpic = 15,
    ChestMyth = 16,
    EmptyPw = 17,
    Win = 18,
    SetExp = 19,
    ObtainCrystal = 20,
    SpendCrystal = 21,
    UpdateCp = 22,
    AddPiece = 23,
    SetTicketMS = 24,
    SetStone = 25,
    UnlockEvolve = 26,
    UnlockShipIap = 27,
    UpgradeLimit = 28,
    UpdateVip = 29,
    CheckSync = 30,
    SetName = 31,
    UnixReset = 32,
    UnixResource = 33,
    UnixWatchAdsCount = 34,
    UnixBuySapphireCount = 35,
    UnixChapterStats = 36,
    UnixTalentActive = 38,
    UnixTest = 39,
}

/// <summary>Reason for replacing the local save with the server's.</summary>
public enum SaveReplacementReason
{
    None = 0,

    /// <summary>The player has chosen the server's save.</summary>
    UserAccepts = 2,

    /// <summary>The player loses nothing by it, so he was not asked.</summary>
    NoRevert = 3,
}
