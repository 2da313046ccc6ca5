namespace Vantorix.Game;

/// <summary>This picture stands for a thing: whoever lets the mouse rest on it reads its name and its use.</summary>
public sealed class Explains : Component
{
    public TypeRewardAll item;
    public bool isPiece;

    /// <summary>In place of the picture's own words, where it stands for what is drawn or chosen.</summary>
    public Func<ItemInfo>? words;

    public ItemInfo Info => words?.Invoke() ?? (isPiece ? ItemInfo.OfPiece(item) : ItemInfo.Of(item));

    public static void Tell(GameObject picture, TypeRewardAll item, bool isPiece = false, Func<ItemInfo>? words = null)
    {
        Explains told = picture.GetOrAdd<Explains>();
        (told.item, told.isPiece, told.words) = (item, isPiece, words);
    }

    public static void Tell(GameObject picture, PackGood good) => Tell(picture, good.Picture, good.IsPiece, good.Words);
}
