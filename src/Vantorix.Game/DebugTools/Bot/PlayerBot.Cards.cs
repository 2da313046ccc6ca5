namespace Vantorix.Game;

// Takes the cards with new skills in Universe X. BotCardPicker chooses them.
public sealed partial class PlayerBot
{
    /// <summary>Called when cards are offered. Takes one as soon as they accept clicks.</summary>
    public void OnCardsOffered()
    {
        const float SecondsUntilClickable = 1.2f;
        if (Enabled)
            CallLater(TakeCard, SecondsUntilClickable, unscaled: true);
    }

    static void TakeCard()
    {
        if (UniverseXRun.Instance is not { Step: UniverseXRun.RunStep.ChoosingCards } run)
            return;
        UniverseXSkill card = BotCardPicker.Pick(run.OfferedSkills);
        DeveloperLog.Log(Developer.Tavrin, "Auto selected: " + card.CardData.Name);
        BalanceTest.Instance?.RecordChosenSkill(card);
        if (UniverseXRunScreen.Instance is { } screen)
            screen.TakeCard(card);
        else
            run.TakeCard(card);
    }
}
