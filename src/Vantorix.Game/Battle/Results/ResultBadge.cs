namespace Vantorix.Game;

/// <summary>Something that a battle has brought beside its gold: its picture, and how much of it.</summary>
static class ResultBadge
{
    const int LargeAmount = 100;
    const float RoomForCount = 40, RoomForLarge = 44, Widest = 570;

    /// <summary>A row that would be empty is not there.</summary>
    public static void Fill(Transform row, IReadOnlyList<(TypeRewardAll Id, int Amount)> found)
    {
        row.GameObject.SetActive(found.Count > 0);
        foreach ((TypeRewardAll id, int amount) in found)
        {
            GameObject badge = Templates.Create("MG/ResultBadge", parent: row);
            Explains.Tell(badge, id);
            badge.Transform.Find("Icon")!.GameObject.Get<Image>()!.Sprite = PictureOf(id, amount);
            badge.Transform.Find("Count")!.GameObject.Get<Text>()!.Value = amount >= LargeAmount ? Number(amount) : amount > 0 ? "x" + amount : "";
            badge.Get<UIRect>()!.SizeDelta += new Vector2(amount >= LargeAmount ? RoomForLarge : amount > 0 ? 0 : -RoomForCount, 0);
        }
        // A first chest holds more than the panel is wide.
        row.LocalScale = new Vector2(Math.Min(1, Widest / row.GameObject.Get<LayoutGroup>()!.Preferred.X));
    }

    /// <summary>A chest without a number was opened here: what it held follows.</summary>
    static Sprite? PictureOf(TypeRewardAll id, int amount) =>
        Rewards.Icon(id) is { } icon && amount == 0 && Sprite.Exists(icon.Name + "-open") ? Sprite.Load(icon.Name + "-open") : Rewards.Icon(id);
}
