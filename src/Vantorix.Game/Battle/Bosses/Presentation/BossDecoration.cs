namespace Vantorix.Game;

/// <summary>
/// Holds a decoration that distinguishes a boss from others with the same body, such as a crown or a second pair of
/// wings. It cannot be hit, and follows the colour and the destruction of the part that carries it.
/// </summary>
public sealed class BossDecoration : Component
{
    /// <summary>
    /// Place on the body. The sprite is bosses/signs/NAME-PLACE, or bosses/signs/NAME if the place is empty, as it is
    /// for decorations behind the body.
    /// </summary>
    public string BodyPlace = "";

    SpriteRenderer ownSprite = null!;
    SpriteRenderer? partSprite;

    /// <summary>Shows a boss's decorations. Places without a matching sprite stay hidden.</summary>
    public static void ShowOn(GameObject boss, string name)
    {
        if (name == "")
            return;
        foreach (BossDecoration decoration in boss.GetAllInChildren<BossDecoration>(inactive: true))
        {
            string spriteName = "bosses/signs/" + name;
            if (decoration.BodyPlace != "")
                spriteName += "-" + decoration.BodyPlace;
            if (!Sprite.Exists(spriteName))
                continue;
            decoration.Get<SpriteRenderer>()!.Sprite = Sprite.Load(spriteName);
            decoration.GameObject.SetActive(true);
        }
    }

    protected override void Wake()
    {
        ownSprite = Get<SpriteRenderer>()!;
        partSprite = GetInParent<BossPart>()?.FlashingSprite;
    }

    protected override void LateUpdate()
    {
        if (partSprite.Exists())
        {
            ownSprite.Color = partSprite.Color;
            ownSprite.Effects.Grey = partSprite.Effects.Grey;
        }
    }
}
