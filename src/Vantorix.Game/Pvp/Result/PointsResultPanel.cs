/*
 * Start writes the signed change, the gold and the boost badge at once, then passes the same gain
 * to a coroutine that moves the standing from the old points to the new. The coroutine keeps no
 * running total: it interpolates from elapsed time and reads the shown points back from Standing
 * to notice a new star. Without a gain, nothing is filled in or started.
 */
using System.Collections;
using System.Globalization;

namespace Vantorix.Game;

/// <summary>
/// Counts the player's points up or down to their new value, including any stars gained or lost on the way.
/// </summary>
public sealed class PointsResultPanel : Component
{
    const float StartDelay = 0.8f;
    const float CountSeconds = 1.4f;
    const float TickSeconds = 0.05f;

    static readonly Color WonColor = Color.FromHex("#8DF2AE");
    static readonly Color LostColor = Color.FromHex("#FF9A9A");

    public MatchStanding Standing = null!;
    public Text ChangeText = null!;
    public Text GoldText = null!;

    /// <summary>Badge for a purchased boost that took effect.</summary>
    public GameObject BoostBadge = null!;

    protected override void Start()
    {
        if (MatchFlow.Current?.Gain is not { } gain)
            return;
        int change = gain.PointsAfter - gain.PointsBefore;
        // The third format section leaves zero unsigned: 12 gives "+12", -7 gives "-7" and 0 gives
        // "0".
        ChangeText.Value = change.ToString("+0;-0;0", CultureInfo.InvariantCulture);
        ChangeText.Color = gain.IsWon ? WonColor : LostColor;
        GoldText.Value = $"+{FormatNumber(gain.Gold)}";
        BoostBadge.SetActive(gain.IsWon ? MatchBoosts.HasDoubleWinPoints : MatchBoosts.HasLossProtection);
        StartRoutine(CountToNewPoints(gain));
    }

    IEnumerator CountToNewPoints(MatchGain gain)
    {
        Standing.Show(gain.PointsBefore);
        yield return Wait.RealSeconds(StartDelay);
        int change = gain.PointsAfter - gain.PointsBefore;
        for (float elapsed = TickSeconds; elapsed < CountSeconds; elapsed += TickSeconds)
        {
            // Must be read before the next Show call, which replaces the shown points.
            int previousLevel = MatchPointLevels.GetLevel(Standing.ShownPoints);
            // The cast truncates toward zero: a change of 30 at about 0.5 s adds 10, not 10.7.
            Standing.Show(gain.PointsBefore + (int)(change * elapsed / CountSeconds));
            bool hasNewStar = MatchPointLevels.GetLevel(Standing.ShownPoints) > previousLevel;
            SoundManager.Instance.PlayInterfaceSound(hasNewStar ? "star" : "match-tick", isOneShot: true);
            yield return Wait.RealSeconds(TickSeconds);
        }
        // The loop stops short of the full time, so this call sets the exact final points.
        Standing.Show(gain.PointsAfter);
    }
}
