namespace Vantorix.Game;

/// <summary>
/// A cloak that makes the ship half transparent. The ship evades ordinary hits until the cloak has faded.
/// </summary>
public sealed class ShipCloak(PlayerShip ship)
{
    /// <summary>How visible the ship remains under its cloak, 0 to 1.</summary>
    const float MinAlpha = 0.38f;

    readonly List<Renderer> cloakedRenderers = [];
    float alpha = 1;
    Tween? fade;

    public string? Sound;

    /// <summary>Whether ordinary hits miss the ship.</summary>
    public bool IsEvading { get; private set; }

    /// <summary>1 without a cloak; the lower the value, the more the ship dissolves.</summary>
    public float Alpha
    {
        get => alpha;
        private set
        {
            alpha = value;
            foreach (Renderer renderer in cloakedRenderers)
                renderer.Effects.Dissolve = 1 - value;
        }
    }

    /// <summary>Evades for some seconds: the cloak appears in the first half, and fades in the second.</summary>
    public void Evade(float seconds, bool showText)
    {
        if (showText)
            Pools.Spawn("Evaded", ship.Transform.Position);
        Appear(seconds / 2).OnComplete(() => End(seconds / 2));
    }

    /// <summary>Starts a cloak that lasts until <see cref="End"/> is called.</summary>
    public void Start(float fadeSeconds) => Appear(fadeSeconds);

    Tween Appear(float seconds)
    {
        if (Sound != null)
            SoundManager.Instance.PlayEffect(Sound);
        // The last cloak may be on the skin of another ship, which would stay transparent.
        if (IsEvading)
            Remove();
        else
            fade?.Stop();
        IsEvading = true;
        FindRenderers();
        return fade = FadeTo(MinAlpha, seconds, Ease.OutQuint);
    }

    void FindRenderers()
    {
        cloakedRenderers.Clear();
        if (ship.Controller.CurrentSkin.Exists())
            ship.Controller.CurrentSkin.GameObject.GetAllInChildren(cloakedRenderers, inactive: true);
        cloakedRenderers.RemoveAll(static renderer => renderer.Additive);
    }

    /// <summary>Lets the cloak fade. The ship evades until it is gone.</summary>
    public void End(float fadeSeconds)
    {
        if (!IsEvading)
            return;
        fade?.Stop();
        fade = FadeTo(1, fadeSeconds, Ease.InCubic).OnComplete(Remove);
    }

    Tween FadeTo(float target, float seconds, Ease ease) =>
        Tween.Value(Alpha, target, seconds, value => Alpha = value, ship.GameObject).Ease(ease);

    /// <summary>Removes the cloak at once.</summary>
    internal void Remove()
    {
        IsEvading = false;
        fade?.Stop();
        Alpha = 1;
    }
}
