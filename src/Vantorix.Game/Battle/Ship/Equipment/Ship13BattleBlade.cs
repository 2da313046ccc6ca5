using System.Numerics;

namespace Vantorix.Game;

/// <summary>A large blade that floats beside ship 13, follows it with a slight delay, and swings.</summary>
public class Ship13BattleBlade : Component
{
    const float SwingSeconds = 0.18f;
    const float SwingAngle = 75;
    const float RestAngle = 12;

    public bool IsLeft;
    public SpriteRenderer? BladeSprite;
    public ParticleSystem? SwingEffect;

    /// <summary>Share of the remaining distance covered per update.</summary>
    public float FollowShare = 0.15f;

    int Side => IsLeft ? -1 : 1;

    public static Ship13BattleBlade Create(bool isLeft)
    {
        Ship13BattleBlade blade = Templates.Create("Ship13BattleBlade", active: false).Get<Ship13BattleBlade>()!;
        blade.IsLeft = isLeft;
        return blade;
    }

    Vector2 TargetPosition => PlayerShip.Instance.GetNearestDronePlace(IsLeft);

    protected override void OnEnable()
    {
        if (!PlayerShip.HasInstance)
            return;
        // From there, the blade floats to its place.
        Transform.Position = PlayerShip.Instance.Transform.Position;
        Transform.LocalScale = new Vector2(Side, 1);
        ShowLook(BattleScreen.Instance?.GoldenForm.IsActive == true);
        BladeSprite!.Transform.LocalRotation = -RestAngle;
    }

    protected override void Update()
    {
        if (PlayerShip.HasInstance && Time.Delta > 0)
            Transform.Position = Vector2.Lerp(Transform.Position, TargetPosition, FollowShare);
    }

    public void Swing()
    {
        Tweens.StopAll(BladeSprite!.Transform);
        BladeSprite.Transform.LocalRotation = -SwingAngle;
        BladeSprite.Transform.TweenLocalRotation(-RestAngle, SwingSeconds).Ease(Ease.OutBack);
        SwingEffect?.Play();
    }

    /// <summary>Shows the golden blade, or that of the ship's skin.</summary>
    public void ShowLook(bool isGolden)
    {
        int skin = BattleSkins.GetSkin(13);
        BladeSprite!.Sprite = Sprite.Load("ships/evolve-blade", isGolden ? "golden" : ShipLooks.GetPalette(skin));
    }
}
