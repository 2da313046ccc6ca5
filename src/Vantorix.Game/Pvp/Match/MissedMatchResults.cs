using System.Collections;

namespace Vantorix.Game;

/// <summary>
/// Shows the results of matches that ended without the player, as soon as the player is back and no other window is
/// open.
/// </summary>
static class MissedMatchResults
{
    static readonly Queue<(string Title, string Words)> waiting = [];

    static MissedMatchResults() => World.OnReset(waiting.Clear);

    public static void QueueResult(Stake stake, MatchOutcome outcome, MatchGain? gain)
    {
        waiting.Enqueue(Describe(stake, outcome, gain));
        if (waiting.Count == 1)
            MGRoutineHost.StartCor(Show());
    }

    internal static (string Title, string Words) Describe(Stake stake, MatchOutcome outcome, MatchGain? gain)
    {
        bool isRace = stake.race != null;
        (string titleKey, string textKey, int change) = outcome switch
        {
            MatchOutcome.Won => (
                isRace ? "survival_won" : "match_won",
                "match_unheard",
                isRace ? 0 : stake.prize - stake.bet
            ),
            MatchOutcome.Lost => (isRace ? "survival_out" : "match_lost", "match_unheard", -stake.bet),
            _ => ("match_called_off", "match_given_back", 0),
        };
        int ChangeOf(TypeRewardAll currency) =>
            (currency == stake.currency ? change : 0) + (gain?.AmountGained(currency) ?? 0);
        int pointChange = gain == null ? 0 : gain.Points - gain.PointsBefore;
        string[] lines =
        [
            Localize(textKey),
            ChangeText("match_change_crystals", ChangeOf(TypeRewardAll.CRYSTAL)),
            ChangeText("match_change_gold", ChangeOf(TypeRewardAll.GOLD)),
            ChangeText("match_points", pointChange),
        ];
        return (Localize(titleKey), string.Join('\n', lines.Where(static line => line != "")));
    }

    static string ChangeText(string key, int change) =>
        change == 0 ? "" : Localize(key, (change > 0 ? "+" : "−") + Number(Math.Abs(change)));

    static bool CanShowNow
    {
        get
        {
            if (WaitScene.isLoading)
                return false;
            if (HomeController.instanceExists)
                return HomeController.Instance is { IsDailyGiftHandled: true, IsReadyForPopup: true };
            return Scenes.Active == MatchHub.Scene && PopupManager.IsScreenFree && Input.IsIdle;
        }
    }

    static IEnumerator Show()
    {
        while (waiting.Count > 0)
        {
            yield return Wait.Until(static () => CanShowNow);
            (string title, string text) = waiting.Dequeue();
            DialogConfirm.Instance.Show(text, tit: title);
        }
    }
}
