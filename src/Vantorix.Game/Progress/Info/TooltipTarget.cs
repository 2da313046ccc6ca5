namespace Vantorix.Game;

/// <summary>Adds a tooltip to the image of an item, with its name and description.</summary>
public sealed class TooltipTarget : Component
{
    public RewardType RewardId;
    public bool IsPiece;

    /// <summary>Replaces the item's own description if the image stands for a random or selectable item.</summary>
    public Func<ItemInfo>? CustomInfo;

    public ItemInfo Info => CustomInfo?.Invoke() ?? (IsPiece ? ItemInfo.OfPiece(RewardId) : ItemInfo.Of(RewardId));

    public static void Attach(
        GameObject picture,
        RewardType item,
        bool isPiece = false,
        Func<ItemInfo>? customInfo = null
    )
    {
        TooltipTarget target = picture.GetOrAdd<TooltipTarget>();
        target.RewardId = item;
        target.IsPiece = isPiece;
        target.CustomInfo = customInfo;
    }

    public static void Attach(GameObject picture, PackItem packItem) =>
        Attach(picture, packItem.DisplayedReward, packItem.IsPiece, packItem.CustomInfo);
}
