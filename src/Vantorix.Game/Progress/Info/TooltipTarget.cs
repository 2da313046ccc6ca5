namespace Vantorix.Game;

/// <summary>Adds a tooltip to the image of an item, with its name and description.</summary>
public sealed class TooltipTarget : Component
{
    public TypeRewardAll item;
    public bool isPiece;

    /// <summary>Replaces the item's own description if the image stands for a random or selectable item.</summary>
    public Func<ItemInfo>? customInfo;

    public ItemInfo Info => customInfo?.Invoke() ?? (isPiece ? ItemInfo.OfPiece(item) : ItemInfo.Of(item));

    public static void Attach(
        GameObject picture,
        TypeRewardAll item,
        bool isPiece = false,
        Func<ItemInfo>? customInfo = null
    )
    {
        TooltipTarget target = picture.GetOrAdd<TooltipTarget>();
        target.item = item;
        target.isPiece = isPiece;
        target.customInfo = customInfo;
    }

    public static void Attach(GameObject picture, PackItem packItem) =>
        Attach(picture, packItem.DisplayedReward, packItem.IsPiece, packItem.CustomInfo);
}
