namespace Vantorix.Game;

/// <summary>The badges on the result panel. Each shows a reward: its picture and the amount.</summary>
static class ResultBadges
{
    /// <summary>The amount of a reward that is shown without a number, such as a ship or an opened chest.</summary>
    public const int NoAmount = 0;

    const int LargeAmount = 100;
    const float CountWidth = 40;
    const float ExtraWidthForLargeAmount = 44;
    const float MaxWidth = 570;

    /// <summary>Adds a badge for each reward, and hides the row if there are none.</summary>
    public static void FillRow(Transform row, IReadOnlyList<(RewardType Id, int Amount)> rewards)
    {
        row.GameObject.SetActive(rewards.Count > 0);
        foreach ((RewardType id, int amount) in rewards)
        {
            GameObject badge = Templates.Create("Battle/ResultBadge", parent: row);
            TooltipTarget.Attach(badge, id);
            badge.Transform.Find("Icon")!.GameObject.Get<Image>()!.Sprite = GetPicture(id, amount);
            (string count, float extraWidth) = amount switch
            {
                >= LargeAmount => (FormatNumber(amount), ExtraWidthForLargeAmount),
                > 0 => ("x" + amount, 0),
                _ => ("", -CountWidth),
            };
            badge.Transform.Find("Count")!.GameObject.Get<Text>()!.Value = count;
            badge.Get<UIRect>()!.SizeDelta += new Vector2(extraWidth, 0);
        }
        // The contents of a first chest can be wider than the panel.
        row.LocalScale = new Vector2(Math.Min(1, MaxWidth / row.GameObject.Get<LayoutGroup>()!.PreferredSize.X));
    }

    /// <summary>
    /// Returns the picture of a reward. A chest without an amount was opened here, so it is shown open.
    /// </summary>
    static Sprite? GetPicture(RewardType id, int amount)
    {
        Sprite? icon = Rewards.FindIcon(id);
        if (icon == null || amount != NoAmount)
            return icon;
        string openChest = icon.Name + "-open";
        return Sprite.Exists(openChest) ? Sprite.Load(openChest) : icon;
    }
}
