/*
 * Logs what happens in Universe X: finished runs, talents, rewards, seasons, currencies and free
 * gifts. For a finished run, the caller fills a UniverseRunReport and passes it to
 * LogUniverseBattleEnd, which adds the mode and some general progress. The other methods send just
 * their arguments. The binding token comes from the caller throughout and may be null.
 */
namespace Vantorix.Game;

// Changes caused by Universe X, which the server knows as "Unix".
public partial class ProfileChangeLog
{
    /// <summary>
    /// The campaign level and days played are not part of the report but are read when this is
    /// called. A save without a campaign level counts as level 1.
    /// </summary>
    public void LogUniverseBattleEnd(UniverseRunReport run, string? bindingToken) =>
        LogChange(
            "EndingGameConfirmation",
            ("gm", StoredNames.Get(BattleModeId.UniverseX)),
            ("w", run.IsWon),
            ("c", run.Chapter),
            ("wv", run.Wave),
            ("wi", run.WaveIds),
            ("wd", run.WaveSeconds),
            ("hp", run.Health),
            ("mhp", run.MaxHealth),
            ("wp", run.Weapon),
            ("ak", run.ActiveSkills),
            ("akl", run.ActiveSkillLevels),
            ("pk", run.PassiveSkills),
            ("pkl", run.PassiveSkillLevels),
            ("dc", ProtectedData.Get(SaveKeys.CampaignLevel, 1)),
            ("dy", PlayHistory.GetDaysPlayed()),
            ("bt", bindingToken)
        );

    public void LogUniverseTalentUnlocked(string? talent, string? bindingToken) =>
        LogChange("UnixUnlockTalent", ("ti", talent), ("bt", bindingToken));

    public void LogUniverseReward(int chapter, int reward, string? bindingToken) =>
        LogChange("UnixClaimReward", ("c", chapter), ("ri", reward), ("bt", bindingToken));

    public void LogUniverseSeasonChange(int oldSeason, int newSeason, string? bindingToken) =>
        LogChange("UnixChangeSeason", ("k", oldSeason), ("v", newSeason), ("bt", bindingToken));

    /// <summary>
    /// The amount is sent as given, with its sign and without the resulting total. The methods for
    /// sapphires and energy work alike and differ only in the kind.
    /// </summary>
    public void LogUniverseCoins(TransactionSource transaction, int amount, string? bindingToken) =>
        LogChange("UnixAddXCoin", ("am", amount), ("ssr", transaction), ("bt", bindingToken));

    public void LogUniverseSapphires(TransactionSource transaction, int amount, string? bindingToken) =>
        LogChange("UnixAddXSapphire", ("am", amount), ("ssr", transaction), ("bt", bindingToken));

    public void LogUniverseEnergy(TransactionSource transaction, int amount, string? bindingToken) =>
        LogChange("UnixAddXEnergy", ("am", amount), ("ssr", transaction), ("bt", bindingToken));

    /// <summary>
    /// Both numbers are integers, so the compiler does not notice if they are swapped: the gift
    /// goes out as "xat", the remaining count as "xdv".
    /// </summary>
    public void LogUniverseFreeReward(string? date, int gift, int giftsLeft, string? bindingToken) =>
        LogChange("UnixWatchAdv", ("da", date), ("xdv", giftsLeft), ("xat", gift), ("bt", bindingToken));

    /// <summary>
    /// Here "am" is how many purchases are left, not how many sapphires were bought.
    /// </summary>
    public void LogUniverseSapphirePurchase(string? date, int purchasesLeft, string? bindingToken) =>
        LogChange("UnixBuyXSapphire", ("da", date), ("am", purchasesLeft), ("bt", bindingToken));
}

/// <summary>How a run in Universe X went.</summary>
public sealed record UniverseRunReport
{
    public required bool IsWon { get; init; }
    public required int Chapter { get; init; }
    public required int Wave { get; init; }

    /// <summary>The waves that the player has played, in order.</summary>
    public required string[] WaveIds { get; init; }

    /// <summary>Seconds that each of these waves took.</summary>
    public required float[] WaveSeconds { get; init; }
    public required int Health { get; init; }
    public required int MaxHealth { get; init; }
    public required int Weapon { get; init; }

    /// <summary>Ids and levels of the skills that the player chose in the run.</summary>
    public required int[] ActiveSkills { get; init; }
    /// <summary>
    /// Levels belong to the skills at the same positions, because ids and levels are sent as
    /// separate lists. Ids 4, 9 with levels 2, 5 mean that skill 9 has level 5, so both arrays need
    /// the same order and length.
    /// </summary>
    public required int[] ActiveSkillLevels { get; init; }
    public required int[] PassiveSkills { get; init; }
    public required int[] PassiveSkillLevels { get; init; }
}
