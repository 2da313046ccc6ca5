namespace Vantorix.Tests;

public class OffensiveWordsTests : GameTest
{
    [Theory]
    [InlineData(LanguageSetting.French, "Je suis en retard", "Je suis en retard")]
    [InlineData(LanguageSetting.German, "Du bist ein Ass", "Du bist ein Ass")]
    [InlineData(LanguageSetting.English, "You RETARD", "You ******")]
    [InlineData(LanguageSetting.German, "You retard", "You ******")]
    public void Words_that_are_harmless_in_the_selected_language_are_not_censored(
        LanguageSetting language,
        string said,
        string read
    )
    {
        LocalizationManager.Instance.StoreLanguageNumber((int)language);
        Assert.Equal((read, said == read), (ProfanityFilter.Censor(said), ProfanityFilter.IsClean(said)));
    }
}
