/*
 * Offers ready-made entries for changes that have no caller yet, each passed to LogChange under a
 * fixed kind. LogSpareChange covers the rest: it takes the kind from SpareChangeKind, turns it
 * into its stored name and appends the binding token after the caller's details. Callers therefore
 * leave "bt" out of the details.
 */
namespace Vantorix.Game;

// Changes that no feature logs yet. Operators can use them for new features.
public partial class ProfileChangeLog
{
    /// <summary>
    /// Points and level come from the caller, whereas LogProductPurchase works them out itself. No
    /// binding token is passed.
    /// </summary>
    public void LogPurchaseFulfilled(string productId, int vipPoints, int vipLevel, string transaction) =>
        LogChange("FulfillIap", ("sk", productId), ("vp", vipPoints), ("vl", vipLevel), ("tr", transaction));

    /// <summary>
    /// The transaction doubles as the binding token, as in LogPurchaseAndUnlocks.
    /// </summary>
    public void LogPurchaseRestored(string productId, string transaction) =>
        LogChange("IapRestore", ("sk", productId), ("tr", transaction), ("bt", transaction));

    public void LogDailyQuestReward(int quest, string? bindingToken) =>
        LogChange("ClaimDailyQuest", ("qi", quest), ("bt", bindingToken));

    public void LogDailyFreeReward(int index, string? bindingToken) =>
        LogChange("ClaimDailyVideoReward", ("id", index), ("bt", bindingToken));

    public void LogError(string message) => LogChange("Error", ("em", message));

    public void LogClockCorrection(float seconds) => LogChange("SetUtcDif", ("d", seconds));

    /// <summary>
    /// Here "vl" is the random value, but in LogPurchaseFulfilled it is the VIP level, so the kind
    /// decides how to read it.
    /// </summary>
    public void LogRandomNumber(ulong seed, int index, int value) =>
        LogChange("TestRandom", ("sd", seed), ("ix", index), ("vl", value));

    /// <summary>Logs a change that has no method of its own.</summary>
    public void LogSpareChange(
        SpareChangeKind kind,
        string? bindingToken,
        params (string Name, object? Value)[] details
    ) => LogChange(StoredNames.Get(kind), [.. details, ("bt", bindingToken)]);
}

/// <summary>Kinds of change that the server knows, but no feature causes yet. They are sent by name.</summary>
public enum SpareChangeKind
{
    /// <summary>
    /// LogSpareChange passes on the name and not the number, so renaming a member changes what the
    /// server receives.
    /// </summary>
    None = 0,
    GainShipExp = 15,
    ReachVipLevel = 20,
    EquipExpertItem = 24,
    ClaimVipDaily = 37,
    ClaimSubscr = 43,
    WatchVideo = 45,
    ClaimWeeklyQuest = 47,
    PlayPvpArena = 53,
    PlayPvpClan = 54,
    GiveAway = 55,
    ClaimDroneMission = 58,
    DoubleDailyGift = 59,
    DoubleWeeklyQuest = 60,
    DoubleDailyQuest = 61,
    DoubleSpin = 62,
    WatchDailyVideo = 64,
    PlaySurvival = 66,
    PlayHero = 68,
    ClaimDailyPvp = 73,
    ClaimPvpSession = 77,
    TimeOut = 119,
    WatchVideoInShop3 = 120,
    ClaimVideoBonus = 124,
    WatchAdsRandomItem = 129,
    HextechAddKeyPiece = 148,
    HextechAddKey = 149,
    HextechAddChest = 150,
    HextechAddPart = 151,
    EndGame = 160,
    UnixEndGame = 161,
}
