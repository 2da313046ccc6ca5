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
    const float FlareSeconds = 0.8f;

    /// <summary>How strong the effects of a purchase are.</summary>
    readonly record struct Celebration(float FlareAlpha, float FlashSeconds, float BounceScale, float BounceSeconds);

    static readonly Celebration NewShipCelebration = new(
        FlareAlpha: 0.9f,
        FlashSeconds: 0.9f,
        BounceScale: 0.4f,
        BounceSeconds: 0.8f
    );

    static readonly Celebration UpgradeCelebration = new(
        FlareAlpha: 0.6f,
        FlashSeconds: 0.5f,
        BounceScale: 0.18f,
        BounceSeconds: 0.45f
    );

    public WorldObjectSlot Slot = null!;
    public float Zoom = 2.4f;

    /// <summary>The flash after a purchase, in addition to the ship's own.</summary>
    public Image Flare = null!;

    ShipSkin? shipSkin;
    GameObject? contentHolder;

    /// <summary>
    /// The preview of the ship's evolved form, from the wait before it to its end. Contains its timers and drones, so
    /// destroying it cancels the preview.
    /// </summary>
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
        CreateShip(ship, Math.Max(0, BattleSkins.GetSkin(ship)));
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

    /// <summary>Waits a moment, and then shows the evolved form if the player has unlocked it.</summary>
    void PreviewEvolvedFormSoon()
    {
        if (shipSkin is not { } shown || PlayerHangar.GetEvolveStage(shown.Ship) == 0)
            return;
        evolvedPreview = CreatePreview(shown);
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

    static GameObject CreatePreview(ShipSkin shown) => new("Evolved", parent: shown.Transform);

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
        // The preview of the old ship is part of it, and disappears with it.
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
        Celebration celebration = isNew ? NewShipCelebration : UpgradeCelebration;
        FlashFlare(celebration.FlareAlpha);
        if (contentHolder is { } content)
        {
            content.Transform.LocalScale = Vector2.One;
            content.Transform.BounceScale(new Vector2(celebration.BounceScale), celebration.BounceSeconds, 2);
        }
        if (shipSkin is { } shown)
        {
            FlashWhite(celebration.FlashSeconds);
            shown.BurstEffect?.Play();
            // The upgrade may have changed how the ship fires.
            volley.ArmShip(shown.Ship, shown.SkinIndex, shown);
        }
        volley.FireSoon(0.35f);
    }

    void FlashFlare(float alpha)
    {
        Tweens.StopAll(Flare.GameObject);
        Flare.Color = Flare.Color.WithAlpha(alpha);
        Flare.Transform.LocalScale = new Vector2(0.6f);
        Flare.Transform.TweenScale(1.25f, FlareSeconds).Ease(Ease.OutCubic);
        Flare.TweenAlpha(0, FlareSeconds);
    }

    /// <summary>Shows the evolved form for a few seconds.</summary>
    public void PreviewEvolvedForm()
    {
        if (shipSkin is not { } shown)
            return;
        // There may be an earlier preview, or one that is still waiting.
        CancelEvolvedPreview();
        evolvedPreview = CreatePreview(shown);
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
                    drone.Shrink();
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
            (3, 1) => ["Ship3Drone"],
            (3, _) => ["Ship3Drone", "Ship3Drone"],
            (11, 2) => ["Ship11IceDrone"],
            (11, 3) => ["Ship11IceDrone", "Ship11FireDrone"],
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
