namespace Vantorix.Game;

/// <summary>
/// Shows one of the two expert items of the current ship. Its icon lights up while the item is active, and bars show
/// how long it stays active and how long its cooldown lasts. <see cref="ExpertItemRunner"/> controls it.
/// </summary>
public sealed class ExpertItemHudSlot : Component
{
    /// <summary>Opacity of an item that is not active.</summary>
    const float IdleAlpha = 0.4f;

    public Image Icon = null!;
    public ControlGroup IconGroup = null!;

    public ProgressBar DurationBar = null!;
    public ProgressBar CooldownBar = null!;

    public ExpertItemHudSlot() => Runner = new ExpertItemRunner(this);

    public ExpertItemRunner Runner { get; }

    /// <summary>Shows the item as not active. Without an item, the slot is hidden.</summary>
    public void ShowItem(ExpertItemInfo? info)
    {
        CooldownBar.Progress = 0;
        GameObject.SetActive(info != null);
        Icon.Sprite = info?.Icon;
        ShowInactive();
    }

    public void ShowInactive()
    {
        DurationBar.Progress = 0;
        IconGroup.Alpha = IdleAlpha;
    }

    /// <summary>Shows whether an item without a duration is ready.</summary>
    public void ShowReady(bool isReady)
    {
        DurationBar.Progress = isReady ? 1 : 0;
        LightUp();
    }

    public void LightUp() => IconGroup.Alpha = 1;

    /// <summary>Shows that the item has just taken effect.</summary>
    public void Flash()
    {
        Tweens.StopAll(IconGroup.GameObject, complete: true);
        IconGroup.Transform.BounceScale(new Vector2(0.5f), 0.45f, 2);
        SoundManager.Instance.PlayEffect("expert", minGap: 0.4f);
    }

    protected override void Update() => Runner.ShowChanceCooldown();
}
