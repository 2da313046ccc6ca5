/*
 * Start sets the texts, their color and the boost badge in one go, and then starts a coroutine
 * that counts the standing from the old points to the new. Every tick computes its value afresh
 * from the elapsed time, so rounding does not add up. If the match has no gain, the fields keep
 * their previous state.
 */
using System.Collections;
using System.Globalization;

namespace Vantorix.Game;

/// <summary>
/// Counts the player's points up or down to their new value, including any stars gained or lost on the way.
/// </summary>
public sealed class ResultPoints : Component
{
    const float StartDelay = 0.8f;
    const float CountSeconds = 1.4f;
    const float TickSeconds = 0.05f;

    static readonly Color Won = Color.Hex("#8DF2AE");
    static readonly Color Lost = Color.Hex("#FF9A9A");

    public MatchStanding standing = null!;
    public Text txtChange = null!;
    public Text txtGold = null!;

    /// <summary>Badge for a purchased boost that took effect.</summary>
    public GameObject boost = null!;

    protected override void Start()
    {
        if (MatchFlow.Current?.Gain is not { } gain)
            return;
        int change = gain.Points - gain.PointsBefore;
        txtChange.Value = change.ToString("+0;-0;0", CultureInfo.InvariantCulture);
        txtChange.Color = gain.IsWon ? Won : Lost;
        txtGold.Value = $"+{Number(gain.Gold)}";
        // The outcome picks the flag: boosterX2 counts only for a win, boosterZero only for a
        // loss.
        boost.SetActive(gain.IsWon ? ItemManager.boosterX2 : ItemManager.boosterZero);
        StartRoutine(Count(gain));
    }

    IEnumerator Count(MatchGain gain)
    {
        standing.Show(gain.PointsBefore);
        yield return Wait.RealSeconds(StartDelay);
        int change = gain.Points - gain.PointsBefore;
        // Elapsed time begins at one tick because the old points are already on display.
        for (float elapsed = TickSeconds; elapsed < CountSeconds; elapsed += TickSeconds)
        {
            // Taken before Show, since standing.Points then changes and the comparison would find
            // no new star.
            int previousLevel = MatchLevels.Of(standing.Points);
            // Works for losses too: from 100 points with a change of -30, about 0.5 s gives 90.
            standing.Show(gain.PointsBefore + (int)(change * elapsed / CountSeconds));
            bool hasNewStar = MatchLevels.Of(standing.Points) > previousLevel;
            SoundManager.Instance.PlaySoundUI(hasNewStar ? "star" : "match-tick", isOneShot: true);
            yield return Wait.RealSeconds(TickSeconds);
        }
        // The last tick falls before CountSeconds, so the exact total is set here.
        standing.Show(gain.Points);
    }
}
