namespace Vantorix.Game;

/// <summary>Lets the player see the evolved forms of a ship on trial. Each click evolves it by one level, for this battle only.</summary>
public sealed class TryEvolve : Component
{
    const int Most = 3;

    public GameObject button = null!;
    public Text txtLvEvolveTry = null!;
    public int levelEvolveTry;

    int tried;

    public static bool IsTrial => GameManager.Instance.isCampaign && GameManager.levelScene == 0 && !ItemManager.isTryNowEvent;

    protected override void Start()
    {
        tried = IsTrial && ItemManager.shipTryNow <= GameNumbers.MAX_SHIP ? ItemManager.shipTryNow : 0;
        button.SetActive(tried > 0);
        if (tried > 0)
            Evolve(0);
    }

    /// <summary>A captured mouse has no pointer to aim with, so any click means this button.</summary>
    protected override void Update()
    {
        if (button.ActiveSelf && Input.CatchesPointer && Input.PointerDown)
            ClickTryEvolve();
    }

    public void ClickTryEvolve()
    {
        SoundManager.Instance.PlaySoundFx("click");
        if (levelEvolveTry < Most)
            Evolve(levelEvolveTry + 1);
    }

    void Evolve(int level)
    {
        ItemManager.evolveLevel[tried - 1] = levelEvolveTry = level;
        Player.Instance.evolve11Drones.Clear();
        Player.Instance.QueueEvolve(false);
        txtLvEvolveTry.Value = Say("txt_evolve_state", level);
    }

    /// <summary>Restores the ship's own evolve level, however the battle was left.</summary>
    protected override void OnDestroy()
    {
        if (tried > 0)
            ItemManager.evolveLevel[tried - 1] = ItemManager.GetShipUnlockEvolve(tried);
    }
}
