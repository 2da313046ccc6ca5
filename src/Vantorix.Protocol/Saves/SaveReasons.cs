namespace Vantorix.Protocol;

/// <summary>
/// Reason for sending the save to the server: what the player has just done, won or paid. The operator's pages show
/// these names, so they stay as they are.
/// </summary>
public enum SaveUploadReason
{
    None = 0,

    // Asked for by the player, or by the game itself.
    Manual = 1, // The player saves on the account page, or signs out
    CheckSync = 30, // The game compares its save with the server's, for example when it starts

    // Won or bought.
    Win = 18, // A campaign level
    SetExp = 19, // Expert experience of a ship
    ObtainCrystal = 20,
    SpendCrystal = 21,
    AddPiece = 23, // Pieces for ships
    SetStone = 25, // Evolve stones
    SetTicketMS = 24, // Drone tickets
    UnlockShipIap = 27, // Anything that the shop sells
    UpgradeLimit = 28, // A new ship, or a higher weapon limit of one
    UnlockEvolve = 26, // An evolve stage of a ship
    UpdateCp = 22, // A new combat power
    MatrixFree = 11, // A free turn at the matrix
    ChestVideo = 13, // A free chest
    ChestNormal = 14,
    ChestEpic = 15,
    ChestMyth = 16,
    SetName = 31, // A new name of the player

    // The roguelite mode, Universe X.
    UnixResource = 33, // A change of its coins, sapphires or energy, or a purchase in its shop
    UnixChapterStats = 36, // The end of a run
    UnixReset = 32, // A new season

    // The game does not use these, but logs may contain them.
    LevelReset = 2,
    Backup = 3,
    ForceLoad = 4,
    AppleAppLogout1 = 5,
    AppleAppLogout2 = 6,
    AppleAppLogout3 = 7,
    FbAppLogout1 = 8,
    FbAppLogout2 = 9,
    PvpSetInfo = 10,
    CraftShip = 12,
    EmptyPw = 17,
    UpdateVip = 29,
    UnixWatchAdsCount = 34,
    UnixBuySapphireCount = 35,
    UnixTalentActive = 38,
    UnixTest = 39,
}

/// <summary>Reason for replacing the local save with the server's.</summary>
public enum SaveReplacementReason
{
    None = 0,

    /// <summary>The player has chosen the server's save.</summary>
    ChosenByPlayer = 2,

    /// <summary>The player loses nothing by it, so he was not asked.</summary>
    NothingLost = 3,
}
