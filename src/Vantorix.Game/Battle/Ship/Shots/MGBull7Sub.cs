namespace Vantorix.Game;

/// <summary>Applies ship 7's skin to its orbs. They are pooled, so a skin change has to update all of them.</summary>
public class MGBull7Sub : Component
{
    static readonly List<MGBull7Sub> b7subs = [];

    static MGBull7Sub() => World.OnSceneEnd(b7subs.Clear);

    int shown = -1;

    protected override void Wake()
    {
        b7subs.Add(this);
        SetSkin(ItemManager.SkinOf(7), true);
    }

    public void SetSkin(int index, bool forced)
    {
        if (index == shown && !forced)
            return;
        shown = index;
        Get<SpriteRenderer>()!.Sprite = MGBulletConfig.instance.ship7_bullSub_sprites[index, ShotStrength.Middling];
        if (Get<TrailRenderer>() is not { } trail)
            return;
        Color glowColor = BeamLooks.GlowColorOf(ShotColor.Violet, index);
        trail.StartColor = glowColor.WithAlpha(0.75f);
        trail.EndColor = glowColor.WithAlpha(0);
    }

    public static void RefreshAll() => b7subs.ForEach(static orb => orb.SetSkin(ItemManager.SkinOf(7), false));
}
