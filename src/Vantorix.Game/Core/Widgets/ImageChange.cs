namespace Vantorix.Game;

/// <summary>Notified when an image below this object enters or leaves the screen.</summary>
public interface IScreenWatcher
{
    void EnteredScreen();
    void LeftScreen();
}

/// <summary>Switches between sprites by index, in the UI or in the world.</summary>
public class ImageChange : Component
{
    const float BlinkSeconds = 0.3f;

    public List<Sprite> listSprite = [];

    /// <summary>Set where a whole ship is shown: its skin changes instead of a sprite.</summary>
    public MGShipSkinController? mgSkin;

    /// <summary>
    /// Whether to show the selected skin of ship <see cref="indexCheck"/> whenever the object is enabled.
    /// </summary>
    public bool checkSkinSpaceship;

    public int indexCheck;
    public bool notUi;
    public Text? title;

    /// <summary>Names of the skins by index.</summary>
    public string[] listName = [];

    IScreenWatcher? watcher;

    Image? tmp => Get<Image>();

    public SpriteRenderer? GetSpriteRenderer() => Get<SpriteRenderer>();

    protected override void Start() => watcher = Transform.Parent?.GameObject.GetInParent<IScreenWatcher>();

    protected override void OnEnable()
    {
        if (checkSkinSpaceship)
            UpdateSkinSpaceship(indexCheck);
    }

    protected override void OnVisible() => watcher?.EnteredScreen();

    protected override void OnInvisible() => watcher?.LeftScreen();

    /// <summary>Ignores an index that is out of range. An empty entry hides the image.</summary>
    public void ChangeImageUI(int index, bool nativeSize = false)
    {
        if (tmp is not { } image || index < 0 || index >= listSprite.Count)
            return;
        image.Enabled = listSprite[index] != null;
        if (!image.Enabled)
            return;
        image.Sprite = listSprite[index];
        if (nativeSize)
            image.SetNativeSize();
    }

    public void ChangeImage(int index)
    {
        if (GetSpriteRenderer() is { } renderer && index >= 0 && index < listSprite.Count)
            renderer.Sprite = listSprite[index];
    }

    /// <summary>Switches this object and all direct children that have this component.</summary>
    public void ChangeAll(int index, bool UI)
    {
        if (mgSkin != null)
        {
            mgSkin.ChangeSkin(index);
            return;
        }
        foreach (ImageChange? part in Transform.Children.Select(c => c.GameObject.Get<ImageChange>()).Prepend(this))
        {
            if (UI)
                part?.ChangeImageUI(index);
            else
                part?.ChangeImage(index);
        }
    }

    public void UpdateSkinSpaceship(int index)
    {
        int skin = ItemManager.SkinOf(index);
        if (skin < 0)
            return;
        ChangeAll(skin, !notUi);
        if (title != null && skin < listName.Length)
            title.Value = listName[skin];
    }

    public void SetDefaultColor() => SetColorAll(Color.White);

    public void SetColorAll(Color color)
    {
        IEnumerable<SpriteRenderer?> childRenderers = Transform.Children.Select(c =>
            c.GameObject.Get<SpriteRenderer>()
        );
        foreach (SpriteRenderer? renderer in childRenderers.Prepend(GetSpriteRenderer()))
            renderer?.Color = color;
    }

    /// <summary>Blinks between the first two sprites until <see cref="StopFade"/> is called.</summary>
    public void Fade() => FadeIn();

    public void FadeIn() => Blink(1, nameof(FadeOut));

    public void FadeOut() => Blink(0, nameof(FadeIn));

    void Blink(int index, string next)
    {
        ChangeImageUI(index);
        ChangeImage(index);
        Invoke(next, BlinkSeconds);
    }

    public void StopFade() => CancelInvoke();
}
