namespace Vantorix.Game;

/// <summary>
/// Switches between sprites by index. Works with an image of the UI and with a renderer in the world.
/// </summary>
[AvailableForTemplates]
public class SpriteSwitcher : Component
{
    const float BlinkSeconds = 0.3f;

    public List<Sprite> Sprites = [];

    Image? OwnImage => Get<Image>();

    public SpriteRenderer? GetSpriteRenderer() => Get<SpriteRenderer>();

    /// <summary>Ignores an index that is out of range. An empty entry hides the image.</summary>
    public void ShowUiSprite(int index, bool nativeSize = false)
    {
        if (OwnImage is not { } image || index < 0 || index >= Sprites.Count)
            return;
        image.Enabled = Sprites[index] != null;
        if (!image.Enabled)
            return;
        image.Sprite = Sprites[index];
        if (nativeSize)
            image.ResizeToSprite();
    }

    /// <summary>Ignores an index that is out of range.</summary>
    public void ShowWorldSprite(int index)
    {
        if (GetSpriteRenderer() is { } renderer && index >= 0 && index < Sprites.Count)
            renderer.Sprite = Sprites[index];
    }

    /// <summary>Switches this object and all direct children that have this component.</summary>
    /// <param name="isInWorld">Whether renderers in the world show the sprites, instead of images of the UI.</param>
    public virtual void ShowInAll(int index, bool isInWorld)
    {
        IEnumerable<SpriteSwitcher?> children = Transform.Children.Select(child =>
            child.GameObject.Get<SpriteSwitcher>()
        );
        foreach (SpriteSwitcher? part in children.Prepend(this))
        {
            if (isInWorld)
                part?.ShowWorldSprite(index);
            else
                part?.ShowUiSprite(index);
        }
    }

    /// <summary>Tints the renderers of this object and of its direct children.</summary>
    public void TintAll(Color color)
    {
        IEnumerable<SpriteRenderer?> childRenderers = Transform.Children.Select(child =>
            child.GameObject.Get<SpriteRenderer>()
        );
        foreach (SpriteRenderer? renderer in childRenderers.Prepend(GetSpriteRenderer()))
            renderer?.Color = color;
    }

    public void RemoveTint() => TintAll(Color.White);

    /// <summary>Alternates between the first two sprites until <see cref="StopBlinking"/> is called.</summary>
    public void StartBlinking() => Blink(1);

    /// <summary>Shows sprite 0 or 1, and soon the other one.</summary>
    void Blink(int index)
    {
        ShowUiSprite(index);
        ShowWorldSprite(index);
        CallLater(() => Blink(1 - index), BlinkSeconds);
    }

    public void StopBlinking() => CancelCalls();
}
