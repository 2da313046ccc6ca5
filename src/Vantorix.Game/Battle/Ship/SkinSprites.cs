namespace Vantorix.Game;

/// <summary>One drawing in the colours of each skin, made when first asked for.</summary>
public sealed class SkinSprites(string drawing)
{
    readonly Sprite?[] made = new Sprite?[16];

    public Sprite this[int skin] => made[Math.Clamp(skin, 0, made.Length - 1)] ??= Sprite.Load(drawing, $"Skin{skin}");
}
