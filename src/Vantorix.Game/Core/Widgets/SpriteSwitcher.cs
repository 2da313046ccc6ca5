namespace Vantorix.Game;

/// <summary>Notified when an image below this object enters or leaves the screen.</summary>
public interface IScreenWatcher
{
    void OnEnteredScreen();
    void OnLeftScreen();
}

/// <summary>Switches between sprites by index, in the UI or in the world.</summary>
[AvailableForTemplates]
public class SpriteSwitcher : Component
{
    const float BlinkSeconds = 0.3f;

    public List<Sprite> Sprites = [];

    /// <summary>Set where a whole ship is shown: its skin changes instead of a sprite.</summary>
    public ShipSkinController? ShipSkin;

    /// <summary>
    /// Whether to show the selected skin of ship <see cref="ShipNumber"/> whenever the object is enabled.
    /// </summary>
    public bool ShouldShowSelectedSkin;

    public int ShipNumber;

    /// <summary>Whether renderers in the world show the sprites, instead of images of the UI.</summary>
    public bool IsInWorld;
    public Text? SkinNameText;

    /// <summary>Names of the skins by index.</summary>
    public string[] SkinNames = [];

    IScreenWatcher? watcher;

    Image? OwnImage => Get<Image>();

    public SpriteRenderer? GetSpriteRenderer() => Get<SpriteRenderer>();

    protected override void Start() => watcher = Transform.Parent?.GameObject.GetInParent<IScreenWatcher>();

    protected override void OnEnable()
    {
        if (ShouldShowSelectedSkin)
            ShowSelectedSkin(ShipNumber);
    }

    protected override void OnVisible() => watcher?.OnEnteredScreen();

    protected override void OnInvisible() => watcher?.OnLeftScreen();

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

    public void ShowWorldSprite(int index)
    {
        if (GetSpriteRenderer() is { } renderer && index >= 0 && index < Sprites.Count)
            renderer.Sprite = Sprites[index];
    }

    /// <summary>
    /// Switches this object and all direct children that have this component. If there is a <see cref="ShipSkin"/>,
    /// only its skin changes.
    /// </summary>
    /// <param name="isInUi">Whether images of the UI show the sprites, instead of renderers in the world.</param>
    public void ShowInAll(int index, bool isInUi)
    {
        if (ShipSkin != null)
        {
            ShipSkin.ChangeSkin(index);
            return;
        }
        IEnumerable<SpriteSwitcher?> children = Transform.Children.Select(child =>
            child.GameObject.Get<SpriteSwitcher>()
        );
        foreach (SpriteSwitcher? part in children.Prepend(this))
        {
            if (isInUi)
                part?.ShowUiSprite(index);
            else
                part?.ShowWorldSprite(index);
        }
    }

    public void ShowSelectedSkin(int shipNumber)
    {
        int skin = BattleSkins.GetSkinRef(shipNumber);
        if (skin < 0)
            return;
        ShowInAll(skin, isInUi: !IsInWorld);
        if (SkinNameText != null && skin < SkinNames.Length)
            SkinNameText.Value = SkinNames[skin];
    }

    public void RemoveTint() => TintAll(Color.White);

    public void TintAll(Color color)
    {
        IEnumerable<SpriteRenderer?> childRenderers = Transform.Children.Select(child =>
            child.GameObject.Get<SpriteRenderer>()
        );
        foreach (SpriteRenderer? renderer in childRenderers.Prepend(GetSpriteRenderer()))
            renderer?.Color = color;
    }

    /// <summary>Blinks between the first two sprites until <see cref="StopBlinking"/> is called.</summary>
    public void StartBlinking() => ShowSecondSprite();

    /// <summary>Shows the second sprite, and soon the first one again.</summary>
    public void ShowSecondSprite() => ShowAndScheduleNext(1, nameof(ShowFirstSprite));

    /// <summary>Shows the first sprite, and soon the second one again.</summary>
    public void ShowFirstSprite() => ShowAndScheduleNext(0, nameof(ShowSecondSprite));

    /// <param name="next">The name of the method to call after a moment.</param>
    void ShowAndScheduleNext(int index, string next)
    {
        ShowUiSprite(index);
        ShowWorldSprite(index);
        CallLater(next, BlinkSeconds);
    }

    public void StopBlinking() => CancelCalls();
}
