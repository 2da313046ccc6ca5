namespace Vantorix.Game;

/// <summary>
/// Gives the orbs of ship 7 the colours of its skin. Orbs return to a pool, so a change of the skin has to update all
/// that exist.
/// </summary>
public class Ship7OrbLook : Component
{
    static readonly List<Ship7OrbLook> Orbs = [];

    static Ship7OrbLook() => World.OnSceneEnd(Orbs.Clear);

    int shownSkin = -1;

    protected override void Wake()
    {
        Orbs.Add(this);
        SetSkin(BattleSkins.GetSkin(7), forced: true);
    }

    /// <param name="forced">Whether to apply the colours even if the skin is the same as before.</param>
    public void SetSkin(int index, bool forced)
    {
        if (index == shownSkin && !forced)
            return;
        shownSkin = index;
        Get<SpriteRenderer>()!.Sprite = PlayerBulletLooks.Instance.Ship7OrbSprites[index, ShotStrength.Medium];
        if (Get<TrailRenderer>() is not { } trail)
            return;
        Color glowColor = BeamLooks.GetGlowColor(ShotColor.Violet, index);
        trail.StartColor = glowColor.WithAlpha(0.75f);
        trail.EndColor = glowColor.WithAlpha(0);
    }

    public static void RefreshAll() => Orbs.ForEach(static orb => orb.SetSkin(BattleSkins.GetSkin(7), forced: false));
}
