/*
 * Tells the profile change log, AnalyticsManager and BattleReports that a battle has started or
 * ended. ReportBattleStart stores a new BindingToken, and ReportBattleEnd hands the same field to
 * the profile log, so the start must be reported first for the two entries to match. The win flag
 * reaches BattleReports in all modes, but the profile log only for the campaign.
 */
using System.Globalization;

namespace Vantorix.Game;

/// <summary>Reports the start and end of a battle to the analytics services.</summary>
public partial class BattleManager
{
    /// <summary>Ties the reports of one battle together.</summary>
    public string? BindingToken;

    static string AnalyticsNameOf(BattleModeId mode) =>
        mode == BattleModeId.Match
            ? $"{StoredNames.Of(mode)}_{StoredNames.Of(CurrentBattle.ReportedMatchKind)}"
            : StoredNames.Of(mode);

    /// <summary>
    /// The invariant culture keeps the text independent of the device's language settings.
    /// </summary>
    static string Today => TrustedTime.Instance.Now.Date.ToString(CultureInfo.InvariantCulture);

    public void ReportBattleStart()
    {
        BindingToken = GameUtilities.NewBindingToken();
        BattleModeId mode = GetModeId();
        ProfileChangeLog.Instance.LogBattleStart(mode, Today, Mode.ReportedDetails, BindingToken);
        AnalyticsManager.Instance.ReportModeStart(AnalyticsNameOf(mode));
        BattleReports.ReportBattleStart(Mode);
    }

    public void ReportBattleEnd(bool isWin)
    {
        BattleModeId mode = GetModeId();
        // UniverseX gets no end entry in the profile log, but the two reports below still go out
        // for it.
        if (mode == BattleModeId.Campaign)
            ProfileChangeLog.Instance.LogCampaignBattleEnd(
                mode,
                isWin,
                CurrentBattle.Level,
                CurrentBattle.CampaignDifficultyIndex,
                CurrentBattle.BossDifficulty,
                BindingToken
            );
        else if (mode != BattleModeId.UniverseX)
            ProfileChangeLog.Instance.LogBattleEnd(mode, Today, Mode.ReportedDetails, BindingToken);
        AnalyticsManager.Instance.ReportModeEnd(AnalyticsNameOf(mode));
        BattleReports.ReportBattleEnd(Mode, isWin);
    }
}
