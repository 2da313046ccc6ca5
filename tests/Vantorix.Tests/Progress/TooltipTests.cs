using Vantorix.Desktop;

namespace Vantorix.Tests;

public class TooltipTests
{
    [Theory]
    [InlineData(LanguageSetting.English)]
    [InlineData(LanguageSetting.French)]
    [InlineData(LanguageSetting.Indonesian)]
    [InlineData(LanguageSetting.Russian)]
    public void What_the_resting_mouse_reads_has_room_in_its_panel(LanguageSetting language)
    {
        TestProfile.Fresh();
        MGEncryptedData.OpenWithoutBoot();
        GameStart.Register();
        ITextBackend before = Text.Backend;
        Text.Backend = new Fonts(static _ => default);
        try
        {
            LocalizationManager.Instance.ChangeLaguage(language);
            Tooltip tip = Templates.Create("UI/Tooltip").Get<Tooltip>()!;
            string[] small = [.. from id in Enum.GetValues<TypeRewardAll>()
                                 where id != TypeRewardAll.NONE
                                 from isPiece in new[] { false, true }
                                 where IsSmall(id, isPiece)
                                 select $"{id} {(isPiece ? "piece" : "")}"];
            Assert.Empty(small);

            bool IsSmall(TypeRewardAll id, bool isPiece)
            {
                tip.Show(isPiece ? ItemInfo.OfPiece(id) : ItemInfo.Of(id), isPiece);
                return tip.txtAbout.ShownSize < 17;
            }
        }
        finally
        {
            Text.Backend = before;
            LocalizationManager.Instance.ChangeLaguage(LanguageSetting.English);
        }
    }
}
