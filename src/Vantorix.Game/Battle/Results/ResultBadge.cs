namespace Vantorix.Game;

/// <summary>A reward on the result panel: its picture and the amount.</summary>
static class ResultBadge
{
    const int LargeAmount = 100;
    const float RoomForCount = 40;
    const float RoomForLarge = 44;
    const float MaxWidth = 570;

    /// <summary>Adds a badge for each reward, and hides the row if there are none.</summary>
    public static void Fill(Transform row, IReadOnlyList<(TypeRewardAll Id, int Amount)> found)
    {
        row.GameObject.SetActive(found.Count > 0);
        foreach ((TypeRewardAll id, int amount) in found)
        {
            GameObject badge = Templates.Create("MG/ResultBadge", parent: row);
            TooltipTarget.Attach(badge, id);
            badge.Transform.Find("Icon")!.GameObject.Get<Image>()!.Sprite = PictureOf(id, amount);
            badge.Transform.Find("Count")!.GameObject.Get<Text>()!.Value =
                amount >= LargeAmount ? Number(amount)
                : amount > 0 ? "x" + amount
                : "";
            badge.Get<UIRect>()!.SizeDelta += new Vector2(
                amount >= LargeAmount ? RoomForLarge
                    : amount > 0 ? 0
                    : -RoomForCount,
                0
            );
        }
        // The contents of a first chest can be wider than the panel.
        row.LocalScale = new Vector2(Math.Min(1, MaxWidth / row.GameObject.Get<LayoutGroup>()!.PreferredSize.X));
    }

    /// <summary>
    /// Returns the picture of a reward. A chest with the amount 0 was opened here, so it is shown open.
    /// </summary>
    static Sprite? PictureOf(TypeRewardAll id, int amount) =>
        Rewards.Icon(id) is { } icon && amount == 0 && Sprite.Exists(icon.Name + "-open")
            ? Sprite.Load(icon.Name + "-open")
            : Rewards.Icon(id);
}
