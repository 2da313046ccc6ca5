using System.Globalization;

namespace Vantorix.Game;

/// <summary>Reports the start and end of a battle to the analytics services.</summary>
public partial class BattleManager
{
    /// <summary>Ties the reports of one battle together.</summary>
    public string? BindingToken;

    static string AnalyticsNameOf(GamePlayMode mode) =>
        mode == GamePlayMode.PVP ? $"{mode}_{GameSession.PvpMode}" : mode.ToString();

    static string Today => TrustedTime.Instance.Now.Date.ToString(CultureInfo.InvariantCulture);

    public void ReportBattleStart()
    {
        BindingToken = GameUtilities.NewActionToken();
        GamePlayMode mode = GetGameMode();
        ProfileChangeLog.Instance.LogBattleStart(mode, Today, Mode.ReportedDetails, BindingToken);
        AnalyticsManager.Instance.ReportModeStart(AnalyticsNameOf(mode));
        BattleReports.ReportBattleStart(Mode);
    }

    public void ReportBattleEnd(bool isWin)
    {
        GamePlayMode mode = GetGameMode();
        if (mode == GamePlayMode.Campaign)
            ProfileChangeLog.Instance.LogCampaignBattleEnd(
                mode,
                isWin,
                PlayedLevel,
                CampaignDifficultyIndex,
                BossDifficulty,
                BindingToken
            );
        else if (mode != GamePlayMode.UniverseX)
            ProfileChangeLog.Instance.LogBattleEnd(mode, Today, Mode.ReportedDetails, BindingToken);
        AnalyticsManager.Instance.ReportModeEnd(AnalyticsNameOf(mode));
        BattleReports.ReportBattleEnd(Mode, isWin);
    }
}
