using System.Numerics;

namespace Vantorix.Game;

/// <summary>
/// The ship in the middle of the hangar. It hovers, fires from time to time, and flashes after an upgrade.
/// </summary>
public class HangarStage : Component
{
    const float EnterSeconds = 0.45f;
    const float DroneExitSeconds = 0.4f;
    const float EvolveDelay = 0.9f;
    const float EvolvedSeconds = 3.5f;
    const float SideDistance = 3.4f;
    const float DroneScale = 1.5f;

    public SpriteSlot slot = null!;
    public float zoom = 2.4f;

    /// <summary>The flash after a purchase, in addition to the ship's own.</summary>
    public Image flare = null!;

    MGShipSkin? skin;
    GameObject? holder;

    /// <summary>Holds the drones and timers of the evolved form. Destroying it cancels the preview.</summary>
    GameObject? evolved;

    HangarVolley volley = null!;

    protected override void Wake()
    {
        slot.Zoom = zoom;
        volley = new GameObject("Volley", parent: slot.Transform).Add<HangarVolley>();
        flare.Color = flare.Color.WithAlpha(0);
    }

    /// <summary>
    /// Replaces the ship. The old one leaves to one side while the new one enters from the other. With side 0, the new
    /// one appears at once.
    /// </summary>
    void ReplaceContent(string name, int side)
    {
        if (holder is { } old && old.IsAlive())
        {
            Tweens.KillAll(old);
            old.Transform.TweenLocalX(-side * SideDistance, side == 0 ? 0 : EnterSeconds * 0.7f)
                .Ease(Ease.InQuad)
                .OnComplete(() => old.Destroy());
        }
        skin = null;
        holder = new GameObject(name);
        slot.Content = holder.Transform;
        holder.Transform.LocalPosition = new Vector2(side * SideDistance, 0);
        holder.Transform.TweenLocalX(0, EnterSeconds).Ease(Ease.OutBack);
    }

    public void ShowDrone(int drone, int droneSkin, int side)
    {
        ReplaceContent("Drone" + drone, side);
        GameObject droneObject = Templates.Create("Drone" + drone, parent: holder!.Transform, active: false);
        MiniShipController controller = droneObject.Get<MiniShipController>()!;
        controller.Enabled = false;
        controller.ApplySkin(droneSkin);
        controller.look.life.GameObject.SetActive(false);
        droneObject.Transform.LocalScale = new Vector2(DroneScale);
        droneObject.SetActive(true);
        controller.look.Arrive();
        volley.ArmDrone(drone, droneSkin);
    }

    public void Show(int ship, int side)
    {
        if (holder != null)
            SoundManager.Instance.PlaySoundUI(Sounds.SOUND_SHIPSWITCH, isOneShot: true);
        ReplaceContent("Ship" + ship, side);
        CreateShip(ship, Math.Max(0, ItemManager.SkinOf(ship)));
        EvolveSoon();
    }

    void EvolveSoon()
    {
        if (skin is not { } shown || ItemManager.GetShipUnlockEvolve(shown.shipIndex + 1) == 0)
            return;
        evolved = new GameObject("Evolved", parent: shown.Transform);
        Tween.Delay(
            EvolveDelay,
            () =>
            {
                // This ship may be leaving already, with another one on display.
                if (skin == shown)
                    Evolve();
            },
            evolved
        );
    }

    /// <summary>Cancels the evolved form, because the following effects start with the normal look.</summary>
    void CancelEvolvePreview()
    {
        if (!evolved.IsAlive())
            return;
        evolved!.Destroy();
        skin!.CancelEvolve();
    }

    void CreateShip(int ship, int skinIndex)
    {
        evolved = null;
        skin = MGShipSkin.ForMenu(ship, skinIndex, holder!.Transform);
        skin.Transform.TweenLocalY(0.05f, 1.3f).From(-0.05f).Ease(Ease.InOutSine).Loops(-1, pingPong: true);
        if (ship == UIBladeShip13.Ship)
            UIBladeShip13.AddTo(skin.GameObject, skinIndex);
        if (skinIndex == Skins.Merged)
            ShipLooks.AddEffect(skin.GameObject, "Light", "Ship/Golden", Vector2.Zero, playNow: true);
        volley.Arm(ship, skinIndex, skin);
    }

    /// <summary>Changes the skin with a flash.</summary>
    public void ChangeSkin(int skinIndex)
    {
        if (skin is not { } old || old.skinIndex == skinIndex)
            return;
        old.GameObject.Destroy();
        CreateShip(old.shipIndex + 1, skinIndex);
        if (skinIndex == Skins.Merged)
        {
            Merge();
            return;
        }
        SoundManager.Instance.PlaySoundUI(Sounds.SOUND_SHIPSWITCH, isOneShot: true);
        FlashWhite(0.4f);
        EvolveSoon();
    }

    /// <summary>Plays the animation that creates the merged skin.</summary>
    public void Merge()
    {
        CancelEvolvePreview();
        SkinMerge.Play(
            skin!,
            () =>
            {
                SoundManager.Instance.PlaySoundUI(Sounds.SOUND_TRANSFORM10);
                Celebrate(false);
                EvolveSoon();
            }
        );
    }

    /// <summary>Updates the ship after its costume has changed.</summary>
    public void RefreshCostume()
    {
        skin?.SetCostume();
        if (skin != null)
            FlashWhite(0.4f);
    }

    void FlashWhite(float seconds)
    {
        MGShipSkin shown = skin!;
        Tween.Value(1, 0, seconds, value => shown.FlashMult = value, shown.GameObject).Ease(Ease.OutQuad);
    }

    /// <summary>Plays the effects of a purchase: the ship flashes, light bursts out of it, and it fires.</summary>
    public void Celebrate(bool isNew)
    {
        Flare(isNew ? 0.9f : 0.6f);
        volley.FireSoon(0.35f);
        if (holder is not { } ship)
            return;
        ship.Transform.LocalScale = Vector2.One;
        ship.Transform.PunchScale(new Vector2(isNew ? 0.4f : 0.18f), isNew ? 0.8f : 0.45f, 2);
        if (skin is not { } shown)
            return;
        FlashWhite(isNew ? 0.9f : 0.5f);
        shown.psBurst?.Play();
        volley.Arm(shown.shipIndex + 1, shown.skinIndex, shown);
        volley.FireSoon(0.35f);
    }

    void Flare(float alpha)
    {
        Tweens.KillAll(flare.GameObject);
        flare.Color = flare.Color.WithAlpha(alpha);
        flare.Transform.LocalScale = new Vector2(0.6f);
        flare.Transform.TweenScale(1.25f, 0.8f).Ease(Ease.OutCubic);
        flare.TweenAlpha(0, 0.8f);
    }

    /// <summary>Shows the evolved form for a few seconds.</summary>
    public void Evolve()
    {
        if (skin is not { } shown)
            return;
        CancelEvolvePreview();
        evolved = new GameObject("Evolved", parent: shown.Transform);
        Flare(0.9f);
        shown.ActivateEvolve();
        EvolveDrone[] drones =
        [
            .. DronesOf(shown.shipIndex + 1).Select((template, i) => SendDrone(template, shown, 2 * i - 1)),
        ];
        Tween.Delay(
            EvolvedSeconds,
            () =>
            {
                shown.DeactivateEvolve();
                SoundManager.Instance.PlaySoundFx("transform-end", 0.4f);
                foreach (EvolveDrone drone in drones)
                {
                    drone.Despawn(true);
                    drone.GameObject.Destroy(DroneExitSeconds);
                }
            },
            evolved
        );
    }

    /// <summary>Returns the gunships of the evolved form, as many as in battle. Only two ships have them.</summary>
    static string[] DronesOf(int ship) =>
        (ship, ItemManager.GetShipUnlockEvolve(ship)) switch
        {
            (3, 1) => ["Evolve3Drone"],
            (3, _) => ["Evolve3Drone", "Evolve3Drone"],
            (11, 2) => ["Evolve11IceDrone"],
            (11, 3) => ["Evolve11IceDrone", "Evolve11FireDrone"],
            _ => [],
        };

    EvolveDrone SendDrone(string template, MGShipSkin ship, int side)
    {
        EvolveDrone drone = Templates
            .Create(template, parent: evolved!.Transform, active: false)
            .GetInChildren<EvolveDrone>(inactive: true)!;
        drone.isUI = true;
        drone.RefreshSkin(ship.skinIndex);
        drone.Spawn();
        drone.Transform.LocalPosition = Vector2.Zero;
        drone.Transform.TweenLocalPosition(new Vector2(1.05f * side, 0.25f), 0.6f).Ease(Ease.OutBack);
        return drone;
    }
}
