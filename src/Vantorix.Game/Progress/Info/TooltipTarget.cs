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
        Func<ItemInfo>? words = null
    )
    {
        TooltipTarget told = picture.GetOrAdd<TooltipTarget>();
        told.item = item;
        told.isPiece = isPiece;
        told.customInfo = words;
    }

    public static void Attach(GameObject picture, PackItem good) =>
        Attach(picture, good.DisplayedReward, good.IsPiece, good.CustomInfo);
}
