/*
 * Gathers the player's stored progress, equipment, power figures and device details into one
 * AccountSummary. GameContext calls Create when it wakes and keeps the result, which Current then
 * hands out without reading storage again. Create keeps no copy itself, so progress made later
 * shows up only in a summary from a new call. The per-ship, per-drone and per-card arrays come
 * from small helpers that read the current values on each call.
 */
using System.Globalization;

namespace Vantorix.Game;

/// <summary>Creates the summary of the player's account that is sent with requests.</summary>
static class OwnAccountSummary
{
    /// <summary>Only the first ships are part of the summary.</summary>
    const int ShipCount = 10;
    /// <summary>
    /// Stone types 1 to 10 are added up into the single EvolveStones total, so a type above 10
    /// would not be counted.
    /// </summary>
    const int StoneCount = 10;

    /// <summary>The keys of the talent cards, in the order in which the summary lists them.</summary>
    static readonly string[] CardKeys =
    [
        SaveKeys.CardShieldTime,
        SaveKeys.CardSuperTime,
        SaveKeys.CardDamage,
        SaveKeys.CardPower,
        SaveKeys.CardSlowBullet,
        SaveKeys.CardSlowEnemy,
        SaveKeys.CardBombDamage,
        SaveKeys.CardDroneTime,
        SaveKeys.CardQuestDrop,
        SaveKeys.CardLuckyShip,
        SaveKeys.CardDroneDamage,
        SaveKeys.CardEvolveTime,
    ];

    /// <summary>The summary of this run. Null before the run has begun, because a request must not begin it.</summary>
    public static AccountSummary? Current => GameContext.HasInstance ? GameContext.Instance.AccountAtStart : null;

    /// <summary>
    /// Reads everything anew and returns a separate object on each call. The two combat power
    /// figures come from the same calculator instance.
    /// </summary>
    public static AccountSummary Create()
    {
        CombatPowerCalculator powerCalculator = new();
        // If no time is stored, this sets it to 0.
        _ = long.TryParse(
            SaveData.GetString(ReportServerSettings.InstallTimeKey),
            CultureInfo.InvariantCulture,
            out long installTime
        );
        return new AccountSummary
        {
            Platform = DeviceType.Android, // The game reports this on every platform.
            GameVersionText = AppVersion.Text,
            SecurityVersion = SaveData.GetSaveFormat(),
            GameVersion = AppVersion.Number,
            ShipPowerLimits = GetShipLimitLevels(),
            ShipPowers = GetShipPowerLevels(),
            ShipSkins = GetShipSkins(),
            ShipEvolveStages = GetShipEvolveStages(),
            DronePowers = GetDronePowers(),
            CardLevels = GetCardLevels(),
            FirstShipCombatPower = powerCalculator.CalculateWithFirstShip(),
            VipLevel = ProtectedData.Get(SaveKeys.VipLevel),
            PlayerId = CurrentPlayer.PlayerId,
            CombatPower = powerCalculator.CalculateTotal(),
            DeviceId = ServerIdentity.GetDeviceId(),
            DaysPlayed = PlayHistory.GetDaysPlayed(),
            InstallTime = installTime,
            CountryCode = Countries.GetOwnCode(),
            InstallCountryCode = SaveData.GetString(ReportServerSettings.CountryKey),
            InstallId = SaveData.GetString(ReportServerSettings.InstallIdKey),
            Gold = ProtectedData.Get(SaveKeys.Gold),
            Crystals = ProtectedData.Get(SaveKeys.Crystals),
            EvolveStones = GetNumbersUpTo(StoneCount).Sum(StoneStock.GetCount),
            DroneTickets = ProtectedData.Get(SaveKeys.DroneTickets),
            ShipPieces = ProtectedData.Get(SaveKeys.ShipPieces),
            VipPoints = ProtectedData.Get(SaveKeys.VipPoints),
            MatchPoints = ProtectedData.Get(SaveKeys.PvpPoints),
            CampaignLevel = ProtectedData.Get(SaveKeys.CampaignLevel),
            Stars = CampaignRecords.CountAllStars(),
            SessionCount = ProtectedData.Get(SaveKeys.TotalSessions),
        };
    }

    /// <summary>
    /// Counts from 1 and includes the end: 3 gives 1, 2, 3, and 0 gives nothing. A negative count
    /// throws.
    /// </summary>
    static IEnumerable<int> GetNumbersUpTo(int count) => Enumerable.Range(1, count);

    /// <summary>
    /// Appends each number to the key, so the value stored for number 1 lands at index 0 and that
    /// for number 10 at index 9.
    /// </summary>
    static int[] ReadValues(string key, int count) =>
        [.. GetNumbersUpTo(count).Select(number => ProtectedData.Get(key + number))];

    public static int[] GetShipLimitLevels() => ReadValues(SaveKeys.ShipLimitLevel, ShipCount);

    public static int[] GetShipPowerLevels() => ReadValues(SaveKeys.ShipPowerLevel, ShipCount);

    /// <summary>
    /// Asks EquippedLooks for each ship's skin instead of reading numbered keys, but keeps the same
    /// layout, with ship 1 at index 0.
    /// </summary>
    public static int[] GetShipSkins() => [.. GetNumbersUpTo(ShipCount).Select(EquippedLooks.GetSkin)];

    public static int[] GetShipEvolveStages() => ReadValues(SaveKeys.ShipEvolveStage, ShipCount);

    /// <summary>
    /// The length follows the game's drone count, not the fixed limit of ten used for ships.
    /// </summary>
    public static int[] GetDronePowers() => ReadValues(SaveKeys.DroneLevel, GameNumbers.DroneCount);

    /// <summary>
    /// Card keys are complete and get no number appended. A level's position is its only label, so
    /// inserting or reordering keys shifts the meaning of the entries after it.
    /// </summary>
    public static int[] GetCardLevels() => [.. CardKeys.Select(card => ProtectedData.Get(card))];
}
