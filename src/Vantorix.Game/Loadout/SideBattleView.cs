namespace Vantorix.Game;

/// <summary>
/// The upper half of the loadout for a battle outside the campaign: ships, difficulty and possible rewards.
/// </summary>
public sealed class SideBattleView : Component
{
    /// <summary>Colours of the difficulties, easiest first.</summary>
    internal static readonly Color[] DifficultyColors =
    [
        Color.Hex("#7CF29A"),
        Color.Hex("#FFD45A"),
        Color.Hex("#FF8A7A"),
    ];

    const float WidthAlone = 340;

    static readonly Vector2 InPlaceOfBoosters = new(0, -350);

    public GameObject steps = null!;
    public Button btnBack = null!;
    public Button btnNext = null!;
    public Text step = null!;
    public Text line = null!;
    public FleetPicker fleet = null!;
    public Image[] shipPictures = [];
    public UIRect shipPicturesArea = null!;
    public PrizeTag[] prizes = [];

    SideBattle battle = null!;
    Action changed = static () => { };

    internal void Show(SideBattle battle, Action changed)
    {
        this.battle = battle;
        this.changed = changed;
        GameObject.SetActive(true);
        steps.SetActive(battle.DifficultyKeys.Length > 0);
        btnBack.OnClick.Set(() => ChangeDifficulty(-1));
        btnNext.OnClick.Set(() => ChangeDifficulty(1));
        fleet.GameObject.SetActive(battle.NeedsFleet);
        if (battle.NeedsFleet)
            fleet.Show(Refresh);
        if (battle.ShipPictures.Length == 1)
            shipPictures[0].Rect.SizeDelta = shipPictures[0].Rect.SizeDelta with { X = WidthAlone };
        if (!battle.AllowsBoosters)
        {
            shipPicturesArea.AnchoredPosition = InPlaceOfBoosters;
            shipPicturesArea.Transform.LocalScale = new Vector2(1.5f);
        }
        line.Value = battle.NeedsFleet ? $"{battle.Description}\n{Localize("fleet_third")}" : battle.Description;
        Refresh();
    }

    void ChangeDifficulty(int change)
    {
        SoundManager.PlayClick();
        battle.Step = Math.Clamp(battle.Step + change, 0, battle.DifficultyKeys.Length - 1);
        Refresh();
    }

    void Refresh()
    {
        if (battle.DifficultyKeys.Length > 0)
        {
            step.Value = Localize(battle.DifficultyKeys[battle.Step]);
            step.Color = DifficultyColors[battle.Step];
            btnBack.GameObject.SetActive(battle.CanChooseDifficulty && battle.Step > 0);
            btnNext.GameObject.SetActive(battle.CanChooseDifficulty && battle.Step < battle.DifficultyKeys.Length - 1);
        }
        Sprite[] ships = battle.ShipPictures;
        for (int i = 0; i < shipPictures.Length; i++)
        {
            shipPictures[i].GameObject.SetActive(i < ships.Length);
            if (i < ships.Length)
                shipPictures[i].Sprite = ships[i];
        }
        PossibleReward[] rewards = PilotManager.WithReadyPilots(battle.Energy, () => battle.PossibleRewards.ToArray());
        for (int i = 0; i < prizes.Length; i++)
        {
            prizes[i].Show(i < rewards.Length ? rewards[i].Prize : null);
            prizes[i].daily?.SetActive(i < rewards.Length && rewards[i].IsDaily);
            if (i < rewards.Length && rewards[i].Note != "")
                prizes[i].amount.Value = rewards[i].Note;
        }
        changed();
    }
}
