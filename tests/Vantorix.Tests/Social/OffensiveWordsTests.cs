/*
 * Checks that the profanity filter follows the selected language, and that the name check tells
 * rude words from names which merely contain them.
 */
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
        // Both methods must agree: a text is clean just when censoring leaves it unchanged. "You
        // RETARD" becomes "You ******", with a star for each letter, whereas the same word passes
        // in French.
        Assert.Equal((read, said == read), (ProfanityFilter.Censor(said), ProfanityFilter.IsClean(said)));
    }

    [Theory]
    [InlineData("Nova", true)]
    [InlineData("Cassandra", true)]
    [InlineData("Scunthorpe United", true)]
    [InlineData("N", false)]
    [InlineData("NoName", false)]
    [InlineData("Shit", false)]
    [InlineData("the sh1t pilot", false)]
    [InlineData("ОЙ СУКА", false)]
    public void Name_check_refuses_short_reserved_and_offensive_names(string name, bool stands)
    {
        Assert.Equal(stands, PlayerNamePopup.ValidateName(name));
    }
}
