namespace Vantorix.Game;

/// <summary>This picture stands for a thing: whoever lets the mouse rest on it reads its name and its use.</summary>
public sealed class Explains : Component
{
    public TypeRewardAll item;

    public static void Tell(GameObject picture, TypeRewardAll item) => picture.GetOrAdd<Explains>().item = item;
}
