namespace Vantorix.Game;

/// <summary>Adds a tooltip to the image of an item, with its name and description.</summary>
public sealed class Explains : Component
{
    public TypeRewardAll item;
    public bool isPiece;

    /// <summary>Replaces the item's own description if the image stands for a random or selectable item.</summary>
    public Func<ItemInfo>? words;

    public ItemInfo Info => words?.Invoke() ?? (isPiece ? ItemInfo.OfPiece(item) : ItemInfo.Of(item));

    public static void Tell(GameObject picture, TypeRewardAll item, bool isPiece = false, Func<ItemInfo>? words = null)
    {
        Explains told = picture.GetOrAdd<Explains>();
        (told.item, told.isPiece, told.words) = (item, isPiece, words);
    }

    public static void Tell(GameObject picture, PackGood good) => Tell(picture, good.Picture, good.IsPiece, good.Words);
}
