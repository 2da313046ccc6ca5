namespace Vantorix.Game;

/// <summary>
/// The upper half of the loadout for a battle outside the campaign: ships, difficulty and possible rewards.
/// </summary>
public sealed class SideBattleView : Component
{
    const float SinglePictureWidth = 340;

    /// <summary>The place of the ship pictures if they can use the lower half of the loadout, too.</summary>
    static readonly Vector2 PositionWithoutBoosters = new(0, -350);

    public GameObject DifficultySelector = null!;
    public Button EasierButton = null!;
    public Button HarderButton = null!;
    public Text DifficultyText = null!;
    public Text DescriptionText = null!;
    public FleetPicker FleetPicker = null!;
    public Image[] ShipPictures = [];
    public UIRect ShipPicturesArea = null!;
    public PrizeTag[] PossibleRewardTags = [];

    SideBattle battle = null!;
    Action onChanged = static () => { };

    /// <param name="onChanged">Called after every change of the ships or the difficulty.</param>
    internal void Show(SideBattle battle, Action onChanged)
    {
        this.battle = battle;
        this.onChanged = onChanged;
        GameObject.SetActive(true);
        DifficultySelector.SetActive(battle.HasDifficulties);
        EasierButton.Clicked.SetOnlyListener(() => ChangeDifficulty(-1));
        HarderButton.Clicked.SetOnlyListener(() => ChangeDifficulty(1));
        FleetPicker.GameObject.SetActive(battle.NeedsFleet);
        if (battle.NeedsFleet)
            FleetPicker.Show(Refresh);
        EnlargeShipPictures();
        DescriptionText.Value = battle.NeedsFleet
            ? $"{battle.Description}\n{Localize("loadout_third_ship")}"
            : battle.Description;
        Refresh();
    }

    /// <summary>Enlarges the pictures if there is only one ship, or if no boosters are shown below them.</summary>
    void EnlargeShipPictures()
    {
        if (battle.ShipPictures.Length == 1)
            ShipPictures[0].Rect.SizeDelta = ShipPictures[0].Rect.SizeDelta with { X = SinglePictureWidth };
        if (!battle.AllowsBoosters)
        {
            ShipPicturesArea.AnchoredPosition = PositionWithoutBoosters;
            ShipPicturesArea.Transform.LocalScale = new Vector2(1.5f);
        }
    }

    void ChangeDifficulty(int step)
    {
        SoundManager.PlayClick();
        battle.SelectedDifficulty = Difficulties.Clamp(battle.SelectedDifficulty + step);
        Refresh();
    }

    void Refresh()
    {
        if (battle.HasDifficulties)
            ShowDifficulty();
        ShowShipPictures();
        ShowPossibleRewards();
        onChanged();
    }

    void ShowDifficulty()
    {
        int difficulty = battle.SelectedDifficulty;
        DifficultyText.Value = Difficulties.GetName(difficulty);
        DifficultyText.Color = Difficulties.GetColor(difficulty);
        EasierButton.GameObject.SetActive(battle.CanChooseDifficulty && difficulty > Difficulties.Normal);
        HarderButton.GameObject.SetActive(battle.CanChooseDifficulty && difficulty < Difficulties.Crazy);
    }

    void ShowShipPictures()
    {
        Sprite[] ships = battle.ShipPictures;
        for (int i = 0; i < ShipPictures.Length; i++)
        {
            ShipPictures[i].GameObject.SetActive(i < ships.Length);
            if (i < ships.Length)
                ShipPictures[i].Sprite = ships[i];
        }
    }

    void ShowPossibleRewards()
    {
        // Pilots raise some rewards, but only if they have the energy for this battle.
        PossibleReward[] rewards = PilotManager.QueryWithReadyPilots(
            battle.Energy,
            () => battle.PossibleRewards.ToArray()
        );
        for (int i = 0; i < PossibleRewardTags.Length; i++)
        {
            PossibleRewardTags[i].Show(i < rewards.Length ? rewards[i].Prize : null);
            PossibleRewardTags[i].DailyMark?.SetActive(i < rewards.Length && rewards[i].IsDaily);
            if (i < rewards.Length && rewards[i].Note != "")
                PossibleRewardTags[i].AmountText.Value = rewards[i].Note;
        }
    }
}
