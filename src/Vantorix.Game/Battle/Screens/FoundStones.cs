using System.Globalization;

namespace Vantorix.Game;

/// <summary>The evolve stones found in this battle. Only the two latest kinds are shown.</summary>
public sealed class FoundStones : Component
{
    public StoneCount[] counts = [];

    int known = -1;

    protected override void Update()
    {
        if (UIGameplay.instance is not { } screen || screen.foundInBattle.Count == known)
            return;
        known = screen.foundInBattle.Count;
        IGrouping<TypeRewardAll, TypeRewardAll>[] kinds =
        [
            .. screen
                .foundInBattle.AsEnumerable()
                .Reverse()
                .Where(static id => id is >= TypeRewardAll.EVOLVE_STONE_1 and <= TypeRewardAll.EVOLVE_STONE_10)
                .GroupBy(static id => id),
        ];
        for (int i = 0; i < counts.Length; i++)
            counts[i].Show(kinds.ElementAtOrDefault(i));
    }
}

public sealed class StoneCount : Component
{
    public Image icon = null!;
    public Text count = null!;

    public void Show(IGrouping<TypeRewardAll, TypeRewardAll>? found)
    {
        GameObject.SetActive(found != null);
        if (found == null)
            return;
        icon.Sprite = Rewards.Icon(found.Key);
        count.Value = found.Count().ToString(CultureInfo.InvariantCulture);
    }
}
