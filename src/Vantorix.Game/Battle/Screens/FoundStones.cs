/*
 * Keeps a row of counters in step with the evolve stones among the battle's found rewards. Update
 * waits until the number of rewards changes, then groups the stones by kind. Each StoneCounter
 * gets one group, or null if there are fewer kinds than counters.
 */
using System.Globalization;

namespace Vantorix.Game;

/// <summary>The evolve stones found in this battle. Only the two latest kinds are shown.</summary>
public sealed class FoundStones : Component
{
    public StoneCounter[] Counters = [];

    /// <summary>
    /// No count equals -1, so the first update with a screen also hides the counters that have
    /// nothing to show.
    /// </summary>
    int shownItemCount = -1;

    protected override void Update()
    {
        if (BattleScreen.Instance is not { } screen || screen.FoundRewards.Count == shownItemCount)
            return;
        shownItemCount = screen.FoundRewards.Count;
        IEnumerable<RewardType> stones = screen.FoundRewards.Where(IsStone);
        // Groups keep the order of first appearance, so finding stones 1, 2, 1 gives kind 1 with
        // two, then kind 2 with one.
        IGrouping<RewardType, RewardType>[] latestFirst = [.. stones.Reverse().GroupBy(static id => id)];
        for (int i = 0; i < Counters.Length; i++)
            Counters[i].Show(latestFirst.ElementAtOrDefault(i));
    }

    static bool IsStone(RewardType id) => id is >= RewardType.EvolveStone1 and <= RewardType.EvolveStone10;
}

public sealed class StoneCounter : Component
{
    public Image Icon = null!;
    public Text CountText = null!;

    /// <summary>Shows all found stones of one kind; null hides the counter.</summary>
    public void Show(IGrouping<RewardType, RewardType>? found)
    {
        GameObject.SetActive(found != null);
        if (found == null)
            return;
        Icon.Sprite = Rewards.FindIcon(found.Key);
        CountText.Value = found.Count().ToString(CultureInfo.InvariantCulture);
    }
}
