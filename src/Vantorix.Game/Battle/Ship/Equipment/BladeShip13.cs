/*
 * Places a blade on one side of ship 13 and animates its attacks. Make creates it for a side,
 * Update pulls it towards the drone point of that side, and BladeAttackAnim swings only the child
 * sprite, so swinging and following do not disturb each other.
 */
using System.Numerics;

namespace Vantorix.Game;

/// <summary>A large blade that floats beside ship 13, follows it with a slight delay, and swings.</summary>
public class BladeShip13 : Component
{
    const float SwingTime = 0.18f;
    const float SwingAngle = 75;
    const float RestAngle = 12;

    public bool isLeft;
    public SpriteRenderer? sprBlade;
    public ParticleSystem? attackFx;

    /// <summary>Share of the remaining distance covered per update.</summary>
    public float speedMove = 0.15f;

    int Side => isLeft ? -1 : 1;

    public static BladeShip13 Make(bool isLeft)
    {
        // Created inactive so that isLeft is set before OnEnable uses it to mirror the blade.
        BladeShip13 blade = Templates.Create("BladeShip13", active: false).Get<BladeShip13>()!;
        blade.isLeft = isLeft;
        blade.Transform.Position = blade.Place;
        return blade;
    }

    Vector2 Place => Player.Instance.DronePoint(isLeft);

    protected override void OnEnable()
    {
        if (!Player.instanceExists)
            return;
        Transform.Position = Player.Instance.Transform.Position;
        Transform.LocalScale = new Vector2(Side, 1);
        ChangeGolden(UIGameplay.instance?.IsGoldenShip() == true);
        sprBlade!.Transform.LocalRotation = -RestAngle;
    }

    protected override void Update()
    {
        // Each update leaves 85 % of the distance, so about 20 % remains after ten. The share
        // ignores elapsed time, hence the check that stops movement during a pause.
        if (Player.instanceExists && Time.Delta > 0)
            Transform.Position = Vector2.Lerp(Transform.Position, Place, speedMove);
    }

    public void BladeAttackAnim()
    {
        // An unfinished swing would otherwise keep turning the blade against the new one.
        Tweens.KillAll(sprBlade!.Transform);
        sprBlade.Transform.LocalRotation = -SwingAngle;
        sprBlade.Transform.TweenLocalRotation(-RestAngle, SwingTime).Ease(Ease.OutBack);
        attackFx?.Play();
    }

    public void ChangeGolden(bool isGolden)
    {
        int skin = ItemManager.SkinOf(13);
        sprBlade!.Sprite = Sprite.Load("ships/evolve-blade", isGolden ? "golden" : ShipLooks.PaletteOf(skin));
    }
}
