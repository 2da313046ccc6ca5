namespace Vantorix.Game;

/// <summary>
/// Lets the player see the evolved forms of a ship on trial. Each click evolves it by one level, for this battle only.
/// </summary>
public sealed class TryEvolve : Component
{
    const int MaxEvolveLevel = 3;

    public GameObject button = null!;
    public Text txtLvEvolveTry = null!;
    public int levelEvolveTry;

    int triedShip;

    public static bool IsTrial =>
        GameManager.Instance.isCampaign && GameManager.levelScene == 0 && !ItemManager.isTryNowEvent;

    protected override void Start()
    {
        triedShip = IsTrial && ItemManager.shipTryNow <= GameNumbers.MAX_SHIP ? ItemManager.shipTryNow : 0;
        button.SetActive(triedShip > 0);
        if (triedShip > 0)
            Evolve(0);
    }

    /// <summary>A captured mouse has no pointer to aim with, so any click means this button.</summary>
    protected override void Update()
    {
        if (button.ActiveSelf && Input.CapturesPointer && Input.PointerDown)
            ClickTryEvolve();
    }

    public void ClickTryEvolve()
    {
        SoundManager.Instance.PlaySoundFx("click");
        if (levelEvolveTry < MaxEvolveLevel)
            Evolve(levelEvolveTry + 1);
    }

    void Evolve(int level)
    {
        ItemManager.evolveLevel[triedShip - 1] = levelEvolveTry = level;
        Player.Instance.evolve11Drones.Clear();
        Player.Instance.QueueEvolve(false);
        txtLvEvolveTry.Value = Localize("txt_evolve_state", level);
    }

    /// <summary>Restores the ship's own evolve level, however the battle was left.</summary>
    protected override void OnDestroy()
    {
        if (triedShip > 0)
            ItemManager.evolveLevel[triedShip - 1] = ItemManager.GetShipUnlockEvolve(triedShip);
    }
}
