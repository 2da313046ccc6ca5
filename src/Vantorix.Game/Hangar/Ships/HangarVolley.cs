using System.Numerics;

namespace Vantorix.Game;

/// <summary>Shows what the weapon looks like: more barrels with a higher limit, larger bolts with more power.</summary>
public class HangarVolley : Component
{
    const int Most = 90, ShotsInARow = 9;
    const float Every = 0.11f, Rest = 2.2f, Speed = 6.5f, Reach = 2.4f, Spread = 3.2f;

    /// <summary>What each ship fires, ship 1 first.</summary>
    static readonly Func<MGBulletConfig, SkinSprites>[] Bolts =
    [
        static c => c.ship1_bull_sprites, static c => c.ship2_bull_sprites, static c => c.ship3_bull_sprites, static c => c.ship4_bullMain_sprites,
        static c => c.ship5_bullSub_sprites, static c => c.ship6_bullMain_sprites, static c => c.ship7_bullMain_sprites, static c => c.ship8_bullMain_sprites,
        static c => c.ship9_bullSub_sprites, static c => c.ship10_bullMain1_sprites, static c => c.ship11_bullMain_sprites, static c => c.ship12_bullMain_sprites,
        static c => c.ship13_bullMain_sprites, static c => c.ship14_bullBeak_sprites,
    ];

    readonly List<SpriteRenderer> bolts = [];
    MGShipSkin? ship;
    Sprite? look;
    int barrels, shotsLeft, last;
    float wait, size;

    public void Arm(int number, int skin, MGShipSkin shown)
    {
        int level = Ships.Limit(number);
        ship = shown;
        look = Bolts[number - 1](MGBulletConfig.instance)[skin, level < 3 ? ShotStrength.Weak : level < 6 ? ShotStrength.Middling : ShotStrength.Strong];
        (barrels, size) = (2 + level, 0.7f + 0.01f * Ships.Power(number));
        FireSoon(0.9f);
    }

    public void ArmDrone(int drone, int skin)
    {
        ship = null;
        look = MGBulletConfig.instance.imageBullMini[skin];
        (barrels, size) = (1 + Drones.Level(drone, 0) / 3, 0.8f);
        FireSoon(0.9f);
    }

    public void FireSoon(float seconds) => (wait, shotsLeft) = (seconds, ShotsInARow);

    protected override void Update()
    {
        foreach (SpriteRenderer bolt in bolts)
        {
            if (bolt.GameObject.ActiveSelf)
                Fly(bolt);
        }
        if ((wait -= Time.Delta) > 0 || look == null)
            return;
        Fire();
        wait = --shotsLeft > 0 ? Every : Rest;
        if (shotsLeft <= 0)
            shotsLeft = ShotsInARow;
    }

    static void Fly(SpriteRenderer bolt)
    {
        Transform at = bolt.Transform;
        at.LocalPosition += Angles.Direction(at.LocalRotation + 90) * Speed * Time.Delta;
        float left = (Reach - at.LocalPosition.Y) / Reach;
        bolt.Color = bolt.Color.WithAlpha(Math.Clamp(left * 3, 0, 1));
        bolt.GameObject.SetActive(left > 0);
    }

    void Fire()
    {
        if (ship.IsAlive())
            ship.muzzle?.Play();
        for (int i = 0; i < barrels; i++)
        {
            float side = i - (barrels - 1) / 2f;
            SpriteRenderer bolt = Next();
            bolt.Sprite = look;
            bolt.Transform.LocalPosition = new Vector2(side * 0.06f, 0.5f - 0.02f * Math.Abs(side));
            bolt.Transform.LocalRotation = -side * Spread;
            bolt.Transform.LocalScale = new Vector2(size);
            bolt.Color = Color.White;
            bolt.GameObject.SetActive(true);
        }
    }

    SpriteRenderer Next()
    {
        if (bolts.Count < Most)
        {
            SpriteRenderer made = ShipLooks.Picture(GameObject, "Bolt", "bullets/bolt-1", -30, additive: true);
            bolts.Add(made);
            return made;
        }
        return bolts[last = (last + 1) % Most];
    }
}
