/*
 * Reports a battle to the profile service, the analytics and BattleEvents.
 * UpdatePlayingGameProfile has to run first, because it creates the token that the ending report
 * sends again; End triggers that report once the outcome is set.
 */
using System.Globalization;

namespace Vantorix.Game;

/// <summary>Reports the start and end of a battle to the analytics services.</summary>
public partial class GameManager
{
    /// <summary>Ties the reports of one battle together.</summary>
    public string? BindingToken;

    /// <summary>
    /// Adds the kind of match for PVP, so that those are counted apart; a campaign battle is just
    /// "Campaign".
    /// </summary>
    static string AnalyticsNameOf(GamePlayMode mode) =>
        mode == GamePlayMode.PVP ? $"{mode}_{ItemManager.pvpMode}" : mode.ToString();

    /// <summary>
    /// The invariant culture keeps the text independent of the player's system language.
    /// </summary>
    static string Today => TrustedTime.Instance.Now.Date.ToString(CultureInfo.InvariantCulture);

    public void UpdatePlayingGameProfile()
    {
        BindingToken = MGUtils.NewId_FromRandomLong();
        GamePlayMode mode = GetGameMode();
        UpdateProfileBehaviour.instance.OnPlayingConfirmation(mode, Today, Mode.ReportedDetails, BindingToken);
        AnalyticsManager.Instance.ModeStart(AnalyticsNameOf(mode));
        BattleEvents.Begin(Mode);
    }

    public void UpdateEndingGameProfile(bool isWin)
    {
        GamePlayMode mode = GetGameMode();
        // UniverseX skips the profile's ending report, but still reaches the two calls below.
        if (mode == GamePlayMode.Campaign)
            UpdateProfileBehaviour.instance.OnCampaignEndGame(
                mode,
                isWin,
                levelScene,
                difficultLevelCampaign,
                difficultLevelBoss,
                BindingToken
            );
        else if (mode != GamePlayMode.UniverseX)
            UpdateProfileBehaviour.instance.OnEndingConfirmation(mode, Today, Mode.ReportedDetails, BindingToken);
        AnalyticsManager.Instance.ModeEnd(AnalyticsNameOf(mode));
        BattleEvents.End(Mode, isWin);
    }
}
