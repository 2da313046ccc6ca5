namespace Vantorix.Game;

/// <summary>This picture stands for a thing: whoever lets the mouse rest on it reads its name and its use.</summary>
public sealed class Explains : Component
{
    public TypeRewardAll item;
    public bool isPiece;

    public ItemInfo Info => isPiece ? ItemInfo.OfPiece(item) : ItemInfo.Of(item);

    public static void Tell(GameObject picture, TypeRewardAll item, bool isPiece = false)
    {
        Explains told = picture.GetOrAdd<Explains>();
        (told.item, told.isPiece) = (item, isPiece);
    }
}
