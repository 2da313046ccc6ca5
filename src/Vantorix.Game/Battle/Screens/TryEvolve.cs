namespace Vantorix.Game;

/// <summary>Who tries a ship out may see what becomes of it: each tap evolves it one level further, for this battle.</summary>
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

    /// <summary>A caught mouse has no arrow to aim with: its button means this one.</summary>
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

    /// <summary>However the battle was left, the ship is what its owner made of it.</summary>
    protected override void OnDestroy()
    {
        if (tried > 0)
            ItemManager.evolveLevel[tried - 1] = ItemManager.GetShipUnlockEvolve(tried);
    }
}
