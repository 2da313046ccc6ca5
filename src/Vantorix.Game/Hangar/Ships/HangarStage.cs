using System.Numerics;

namespace Vantorix.Game;

/// <summary>
/// Shows the selected ship or drone in the middle of the hangar. It hovers, fires from time to time, and flashes after
/// an upgrade.
/// </summary>
public class HangarStage : Component
{
    const float EnterSeconds = 0.45f;
    const float DroneExitSeconds = 0.4f;
    const float EvolveDelay = 0.9f;
    const float EvolvedSeconds = 3.5f;

    /// <summary>How far from the middle ships are out of sight.</summary>
    const float SideDistance = 3.4f;
    const float DroneScale = 1.5f;

    public WorldObjectSlot Slot = null!;
    public float Zoom = 2.4f;

    /// <summary>The flash after a purchase, in addition to the ship's own.</summary>
    public Image Flare = null!;

    ShipSkin? shipSkin;
    GameObject? contentHolder;

    /// <summary>Holds the drones and timers of the evolved form. Destroying it cancels the preview.</summary>
    GameObject? evolvedPreview;

    HangarVolley volley = null!;

    protected override void Wake()
    {
        Slot.Zoom = Zoom;
        volley = new GameObject("Volley", parent: Slot.Transform).Add<HangarVolley>();
        Flare.Color = Flare.Color.WithAlpha(0);
    }

    /// <param name="side">
    /// The side from which the drone enters: 1 for the right, -1 for the left. With 0, it appears at once.
    /// </param>
    public void ShowDrone(int drone, int droneSkin, int side)
    {
        ReplaceContent("Drone" + drone, side);
        GameObject droneObject = Templates.Create("Drone" + drone, parent: contentHolder!.Transform, active: false);
        DroneController controller = droneObject.Get<DroneController>()!;
        controller.Enabled = false;
        controller.ApplySkin(droneSkin);
        controller.Look.TimeBar.GameObject.SetActive(false);
        droneObject.Transform.LocalScale = new Vector2(DroneScale);
        droneObject.SetActive(true);
        controller.Look.Arrive();
        volley.ArmDrone(drone, droneSkin);
    }

    /// <param name="side">The side from which the ship enters: 1 for the right, -1 for the left.</param>
    public void ShowShip(int ship, int side)
    {
        if (contentHolder != null)
            SoundManager.Instance.PlayInterfaceSound(Sounds.ShipSwitch, isOneShot: true);
        ReplaceContent("Ship" + ship, side);
        CreateShip(ship, Math.Max(0, BattleSkins.GetSkinRef(ship)));
        PreviewEvolvedFormSoon();
    }

    /// <summary>
    /// Sends the old ship or drone away to the other side. A new, empty object enters, to which the next one is added.
    /// </summary>
    void ReplaceContent(string name, int side)
    {
        if (contentHolder is { } old && old.Exists())
        {
            float exitSeconds = side == 0 ? 0 : EnterSeconds * 0.7f;
            Tweens.StopAll(old);
            old.Transform.TweenLocalX(-side * SideDistance, exitSeconds)
                .Ease(Ease.InQuad)
                .OnComplete(() => old.Destroy());
        }
        shipSkin = null;
        contentHolder = new GameObject(name);
        Slot.Content = contentHolder.Transform;
        contentHolder.Transform.LocalPosition = new Vector2(side * SideDistance, 0);
        contentHolder.Transform.TweenLocalX(0, EnterSeconds).Ease(Ease.OutBack);
    }

    void PreviewEvolvedFormSoon()
    {
        if (shipSkin is not { } shown || PlayerHangar.GetEvolveStage(shown.Ship) == 0)
            return;
        evolvedPreview = new GameObject("Evolved", parent: shown.Transform);
        Tween.Delay(
            EvolveDelay,
            () =>
            {
                // This ship may be leaving already, with another one on display.
                if (shipSkin == shown)
                    PreviewEvolvedForm();
            },
            evolvedPreview
        );
    }

    /// <summary>Returns to the normal look, with which the other effects have to start.</summary>
    void CancelEvolvedPreview()
    {
        if (!evolvedPreview.Exists())
            return;
        evolvedPreview!.Destroy();
        shipSkin!.CancelEvolve();
    }

    void CreateShip(int ship, int skin)
    {
        evolvedPreview = null;
        shipSkin = ShipSkin.CreateForMenu(ship, skin, contentHolder!.Transform);
        // The ship hovers up and down.
        shipSkin.Transform.TweenLocalY(0.05f, 1.3f).From(-0.05f).Ease(Ease.InOutSine).Loops(-1, pingPong: true);
        if (ship == Ship13Blade.ShipNumber)
            Ship13Blade.AddTo(shipSkin.GameObject, skin);
        if (skin == Skins.MergedSkin)
            ShipLooks.AddEffect(shipSkin.GameObject, "Light", "Ship/Golden", Vector2.Zero, playNow: true);
        volley.ArmShip(ship, skin, shipSkin);
    }

    public void ChangeSkin(int skin)
    {
        if (shipSkin is not { } old || old.SkinIndex == skin)
            return;
        old.GameObject.Destroy();
        CreateShip(old.Ship, skin);
        if (skin == Skins.MergedSkin)
        {
            PlaySkinMerge();
            return;
        }
        SoundManager.Instance.PlayInterfaceSound(Sounds.ShipSwitch, isOneShot: true);
        FlashWhite(0.4f);
        PreviewEvolvedFormSoon();
    }

    /// <summary>Plays the animation that creates the merged skin.</summary>
    public void PlaySkinMerge()
    {
        CancelEvolvedPreview();
        SkinMergeAnimation.Play(
            shipSkin!,
            () =>
            {
                SoundManager.Instance.PlayInterfaceSound(Sounds.Ship10Transform);
                Celebrate(isNew: false);
                PreviewEvolvedFormSoon();
            }
        );
    }

    /// <summary>Updates the ship after its costume has changed.</summary>
    public void RefreshCostume()
    {
        if (shipSkin == null)
            return;
        shipSkin.ApplyCostume();
        FlashWhite(0.4f);
    }

    void FlashWhite(float seconds)
    {
        ShipSkin shown = shipSkin!;
        Tween.Value(1, 0, seconds, value => shown.Whiteness = value, shown.GameObject).Ease(Ease.OutQuad);
    }

    /// <summary>
    /// Plays the effects of a purchase: the ship flashes, light bursts out of it, and it fires. They are stronger for a
    /// new ship or drone than for an upgrade.
    /// </summary>
    public void Celebrate(bool isNew)
    {
        FlashFlare(isNew ? 0.9f : 0.6f);
        volley.FireSoon(0.35f);
        if (contentHolder is not { } ship)
            return;
        ship.Transform.LocalScale = Vector2.One;
        ship.Transform.BounceScale(new Vector2(isNew ? 0.4f : 0.18f), isNew ? 0.8f : 0.45f, 2);
        if (shipSkin is not { } shown)
            return;
        FlashWhite(isNew ? 0.9f : 0.5f);
        shown.BurstEffect?.Play();
        volley.ArmShip(shown.Ship, shown.SkinIndex, shown);
        volley.FireSoon(0.35f);
    }

    void FlashFlare(float alpha)
    {
        Tweens.StopAll(Flare.GameObject);
        Flare.Color = Flare.Color.WithAlpha(alpha);
        Flare.Transform.LocalScale = new Vector2(0.6f);
        Flare.Transform.TweenScale(1.25f, 0.8f).Ease(Ease.OutCubic);
        Flare.TweenAlpha(0, 0.8f);
    }

    /// <summary>Shows the evolved form for a few seconds.</summary>
    public void PreviewEvolvedForm()
    {
        if (shipSkin is not { } shown)
            return;
        CancelEvolvedPreview();
        evolvedPreview = new GameObject("Evolved", parent: shown.Transform);
        FlashFlare(0.9f);
        shown.StartEvolving();
        EvolveDrone[] drones =
        [
            .. GetEvolvedDroneTemplates(shown.Ship)
                .Select((template, i) => SendDrone(template, shown, side: i == 0 ? -1 : 1)),
        ];
        Tween.Delay(
            EvolvedSeconds,
            () =>
            {
                shown.TransformBack();
                SoundManager.Instance.PlayEffect("transform-end", 0.4f);
                foreach (EvolveDrone drone in drones)
                {
                    drone.ReturnToShip(true);
                    drone.GameObject.Destroy(DroneExitSeconds);
                }
            },
            evolvedPreview
        );
    }

    /// <summary>
    /// Returns the templates of the drones that accompany the evolved form, as in battle. Only two ships have them.
    /// </summary>
    static string[] GetEvolvedDroneTemplates(int ship) =>
        (ship, PlayerHangar.GetEvolveStage(ship)) switch
        {
            (3, 1) => ["Evolve3Drone"],
            (3, _) => ["Evolve3Drone", "Evolve3Drone"],
            (11, 2) => ["Evolve11IceDrone"],
            (11, 3) => ["Evolve11IceDrone", "Evolve11FireDrone"],
            _ => [],
        };

    EvolveDrone SendDrone(string template, ShipSkin ship, int side)
    {
        EvolveDrone drone = Templates
            .Create(template, parent: evolvedPreview!.Transform, active: false)
            .GetInChildren<EvolveDrone>(inactive: true)!;
        drone.IsInMenu = true;
        drone.ApplySkin(ship.SkinIndex);
        drone.Spawn();
        drone.Transform.LocalPosition = Vector2.Zero;
        drone.Transform.TweenLocalPosition(new Vector2(1.05f * side, 0.25f), 0.6f).Ease(Ease.OutBack);
        return drone;
    }
}
