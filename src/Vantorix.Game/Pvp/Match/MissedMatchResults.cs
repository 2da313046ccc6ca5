using System.Collections;

namespace Vantorix.Game;

/// <summary>
/// Shows the results of matches that ended without the player, as soon as the player is back and no other window is
/// open.
/// </summary>
static class MissedMatchResults
{
    static readonly Queue<(string Title, string Text)> queuedResults = [];

    static MissedMatchResults() => World.OnReset(queuedResults.Clear);

    public static void QueueResult(OpenMatch match, MatchOutcome outcome, MatchGain? gain)
    {
        queuedResults.Enqueue(Describe(match, outcome, gain));
        if (queuedResults.Count == 1)
            RoutineHost.Run(ShowQueuedResults());
    }

    internal static (string Title, string Text) Describe(OpenMatch match, MatchOutcome outcome, MatchGain? gain)
    {
        bool isRace = match.Race != null;
        string titleKey = outcome switch
        {
            MatchOutcome.Won => isRace ? "survival_won" : "match_won",
            MatchOutcome.Lost => isRace ? "survival_out" : "match_lost",
            _ => "match_called_off",
        };
        int stakeChange = GetStakeChange(match, outcome);
        int pointChange = gain == null ? 0 : gain.PointsAfter - gain.PointsBefore;
        string[] lines =
        [
            Localize(outcome == MatchOutcome.CalledOff ? "match_given_back" : "match_result_missed"),
            FormatChange("match_change_crystals", GetChange(RewardType.Crystal)),
            FormatChange("match_change_gold", GetChange(RewardType.Gold)),
            FormatChange("match_points", pointChange),
        ];
        return (Localize(titleKey), string.Join('\n', lines.Where(static line => line != "")));

        int GetChange(RewardType currency)
        {
            int reward = gain?.GetGainedAmount(currency) ?? 0;
            return currency == match.Currency ? reward + stakeChange : reward;
        }
    }

    /// <summary>Returns what the player has gained or lost by the stake.</summary>
    static int GetStakeChange(OpenMatch match, MatchOutcome outcome) =>
        outcome switch
        {
            // A survival race pays its own rewards instead of the prize.
            MatchOutcome.Won when match.Race == null => match.WinPayout - match.StakeAmount,
            MatchOutcome.Lost => -match.StakeAmount,
            _ => 0,
        };

    /// <summary>Returns the text with the change and its sign; empty if nothing has changed.</summary>
    static string FormatChange(string key, int change) =>
        change == 0 ? "" : Localize(key, (change > 0 ? "+" : "−") + FormatNumber(Math.Abs(change)));

    static bool CanShowNow
    {
        get
        {
            if (LoadingOverlay.IsLoadingScene)
                return false;
            if (HomeScreen.HasInstance)
                return HomeScreen.Instance is { IsDailyGiftHandled: true, IsReadyForPopup: true };
            return Scenes.ActiveName == MatchHub.Scene && PopupManager.IsScreenFree && Input.IsIdle;
        }
    }

    static IEnumerator ShowQueuedResults()
    {
        while (queuedResults.Count > 0)
        {
            yield return Wait.Until(static () => CanShowNow);
            (string title, string text) = queuedResults.Dequeue();
            ConfirmPopup.Instance.Show(text, title: title);
        }
    }
}
