namespace Vantorix.Game;

/// <summary>
/// A drifting survivor, who is rescued and leaves a reward if the ship stays close for five seconds in total.
/// </summary>
public class HumanRescue : Component
{
    const float RescueSeconds = 5;
    const float Bottom = -8;

    /// <summary>The light around the survivor while the ship is near, and the progress bar of the rescue.</summary>
    public GameObject fxRescue = null!;
    public GameObject barRescue = null!;
    public Transform fillBar = null!;

    /// <summary>Seconds that the ship has been near.</summary>
    public float timeCount;
    public float sinkSpeed = 0.6f;
    public float range = 1.4f;
    public int coins = 6;

    /// <summary>Whether the ship is near.</summary>
    public bool hasCollided;

    protected override void OnEnable()
    {
        timeCount = 0;
        hasCollided = false;
        fxRescue.SetActive(false);
        barRescue.SetActive(false);
        FirstTimeHint.Show("KnowsRescue", "rescue_hint");
    }

    /// <summary>
    /// Depends on the distance instead of contacts, because the ship's shields and other colliders come and go.
    /// </summary>
    void SetShipNear(bool isNear)
    {
        if (isNear == hasCollided)
            return;
        hasCollided = isNear;
        fxRescue.SetActive(isNear);
        barRescue.SetActive(true);
    }

    protected override void Update()
    {
        if (GameManager.IsReviveOffered)
            return;
        Transform.Position -= new Vector2(0, sinkSpeed * Time.Delta);
        if (Transform.Position.Y < Bottom)
            GameObject.Destroy();
        SetShipNear(TheShip.Transform is { } ship && Vector2.Distance(ship.Position, Transform.Position) < range);
        if (!hasCollided)
            return;
        timeCount += Time.Delta;
        fillBar.LocalScale = new Vector2(Math.Min(1, timeCount / RescueSeconds), 1);
        if (timeCount >= RescueSeconds)
            Save();
    }

    /// <summary>Ends the rescue and drops its reward.</summary>
    void Save()
    {
        Vector2 position = Transform.Position;
        // Ships have no power levels in the Universe X mode.
        if (GameManager.Instance is { isUniverseX: true })
        {
            string template = ItemUniverseXLucky.Templates[(int)ItemUniverseXLucky.UniverseXLucky.AtkBuff];
            Pools.Spawn<ItemUniverseXLucky>(template, position).Jump(tier: 2);
        }
        else
        {
            Pools.Spawn<BonusController>("Bonus", position).SetType(BonusController.BULLET_ITEM_INDEX);
        }
        for (int i = 0; i < coins; i++)
            Pools.Spawn("BonusGold", position);
        TheShip.Player?.SpawnEffectTakeBonus();
        SoundManager.Instance.PlaySoundFx("reward");
        GameObject.Destroy();
    }
}
