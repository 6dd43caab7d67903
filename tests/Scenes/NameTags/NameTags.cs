namespace NV.Baker.Tests;

/// <summary>Answers on a picture that lies beside its recipe, as does the table that says where it has room for a word.</summary>
static class NameTags
{
    [Recipe]
    static ProgramScene OwnPicture() => Signs.Played("OwnPicture", "meadow", Boards.Signs("name-tag", 260));
}
