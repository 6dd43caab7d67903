using System.Numerics;
using System.Text.Json.Nodes;
using NV.Cloud;
using NV.Common;
using NV.Engine;
using NV.Managers;
using NV.Network.Cloud.Session;
using NV.Rewards;
using Xunit;
using UndoType = NV.Rewards.AvatarUndoAction.UndoType;

namespace NV.App.Tests;

/// <summary>The avatar editor of the program, with a student of the sample school.</summary>
public sealed class AvatarTests : IDisposable
{
    readonly RewardFixture _play = new();

    static AvatarItemManager Editor => Scenes.Find<AvatarItemManager>()!;
    static AvatarCustomization Gallery => Scenes.Find<AvatarCustomization>()!;
    static RewardsData Rewards => RewardFixture.Rewards;
    static SessionDataManager Session => SessionDataManager.Instance!;
    static List<StoreButton> Buttons => Scenes.FindAll<StoreButton>(withInactive: true).FindAll(button => button.ID > 0);
    static List<GallerySlot> Places => [.. Scenes.FindAll<GallerySlot>().OrderBy(slot => slot.Index)];

    public void Dispose() => _play.Dispose();

    [Fact]
    public void What_is_bought_is_paid_and_worn_and_a_look_comes_back_with_the_next_sign_in()
    {
        Open(bits: 500);
        var curls = Find(AvatarItemManager.ButtonTypes.Hair, 2);
        Buy(curls);
        _play.Await(() => curls.IsPurchased);
        Assert.Equal(500 - curls.Price, Rewards.BoosterBits);
        Press(curls); // which only puts it on again

        var pattern = Find(AvatarItemManager.ButtonTypes.PatternShirt, 3);
        Buy(pattern);
        _play.Await(() => pattern.IsPurchased);
        Assert.True(Find(AvatarItemManager.ButtonTypes.PatternPants, 3).IsPurchased);
        Editor.ChangeColor(UndoType.Skin, "#FF0000", true);
        Gallery.TriggerSave();
        _play.Stepped.Play(1);

        Assert.Equal(500 - curls.Price - pattern.Price, (int)Stored(StudentDataKey.StudentData)["BoosterBits"]!);
        Assert.Equal("""{"Hair":[2],"Glasses":[],"Pattern":[3],"Logo":[]}""", Stored(StudentDataKey.AvatarPurchases).ToJsonString());
        var avatar = JsonRecord.Read<NVAvatar>(Stored(StudentDataKey.AvatarData));
        Assert.Equal((2, 3, 255, 0), (avatar.Hair, avatar.ShirtPattern, avatar.SkinColor.R, avatar.SkinColor.G));
        Assert.True(JsonRecord.Read<List<NVAvatar>>(Stored(StudentDataKey.AvatarGallery)).Single().IsEqual(avatar));
        Assert.True(StudentFigure.Look.IsEqual(avatar));
    }

    [Fact]
    public void Who_cannot_see_hears_what_was_bought_and_stays_in_the_open_gallery()
    {
        var said = new List<string>();
        Open(bits: 500, whenThere: () => ScreenReader.IsOn = true);
        Log.Written += line => said.Add(line.Message);
        var curls = Find(AvatarItemManager.ButtonTypes.Hair, 2);
        Press(curls);
        _play.Stepped.Play(0.5);
        Focus.Set(curls.Object);
        Press(curls);
        _play.Await(() => curls.IsPurchased);
        _play.Stepped.Play(2);
        Assert.Equal("Reading aloud: bought, chosen", said.FindLast(text => text.StartsWith("Reading", StringComparison.Ordinal)));

        Gallery.ToggleGallery();
        _play.Stepped.Play(0.5);
        for (var i = 0; i < 40; i++)
        {
            Focus.Step();
            Assert.True(Focus.Current!.IsBelow(Gallery._galleryPanel.Object));
        }
        Gallery.ToggleGallery();
        _play.Stepped.Play(0.5);
        Assert.Equal(curls.Object, Focus.Current);
    }

    [Theory, InlineData("signs out"), InlineData("closes the window")]
    public void A_look_is_kept_however_its_child_leaves(string way)
    {
        Open(bits: 0);
        _play.Stepped.Play(1);
        Editor.ChangeColor(UndoType.Skin, "#FF0000", true);
        if (way == "signs out") RewardFixture.Hub.Logout(true, false);
        else RewardFixture.Hub.Ending.Close();
        Assert.True(Outbox.Instance.IsChanging(StudentDataKey.AvatarData)); // from now on it is on the disk
        _play.Stepped.Play(0.1);
        Assert.Equal(255, (int)Stored(StudentDataKey.AvatarData)["SkinColor"]!["R"]!);
    }

    /// <summary>A child taps anything while the connection comes and goes. What it has in the end is what it has paid for.</summary>
    [Theory, InlineData(1), InlineData(2), InlineData(3)]
    public void Whatever_is_kept_is_paid(int seed)
    {
        const int Start = 9000;
        var luck = new Random(seed);
        using var connection = new Connection(_play.Cloud.Address);
        CloudDeployment.UseLocal(connection.Address);
        Rewards.XP = 12000;
        Open(Start);
        var items = Buttons;
        for (var step = 0; step < 60; step++)
        {
            connection.IsBroken = luck.Next(4) == 0;
            Component touched = luck.Next(3) == 0 ? Places[luck.Next(8)] : items[luck.Next(items.Count)];
            if (touched.Get<PressButton>()!.IsInteractable && luck.Next(5) > 0) Buy(touched);
            else if (touched.Get<PressButton>()!.IsInteractable) Press(touched);
            if (luck.Next(5) == 0) Editor.UndoAction();
            if (luck.Next(5) == 0) Gallery.TriggerSave();
            _play.Stepped.Play(luck.NextDouble() * 6);
        }
        connection.IsBroken = false;
        _play.Await(() => items.TrueForAll(item => item.Machine.ActiveStateName == "Wait")
            && Places.TrueForAll(slot => slot.Machine.ActiveStateName == "Wait"), 300);
        Gallery.TriggerSave();
        Rewards.SaveChanges();
        _play.Stepped.Play(60);

        var kept = JsonRecord.Read<AvatarPurchases>(Stored(StudentDataKey.AvatarPurchases));
        var slots = ((JsonArray)Stored(StudentDataKey.AvatarGallery)).Count;
        var paid = Enumerable.Range(0, slots).Sum(GallerySlot.PriceOf)
            + kept.Hair.Sum(id => PriceOf(AvatarItemManager.ButtonTypes.Hair, id))
            + kept.Glasses.Sum(id => PriceOf(AvatarItemManager.ButtonTypes.Glasses, id))
            + kept.Logo.Sum(id => PriceOf(AvatarItemManager.ButtonTypes.Logo, id))
            + kept.Pattern.Sum(id => PriceOf(AvatarItemManager.ButtonTypes.PatternShirt, id));
        Assert.True(paid > 0);
        Assert.Equal((Start - paid, Start - paid), (Rewards.BoosterBits, (int)Stored(StudentDataKey.StudentData)["BoosterBits"]!));

        static int PriceOf(AvatarItemManager.ButtonTypes type, int id) => Find(type, id).Price;
    }

    [Fact]
    public void Every_change_can_be_undone()
    {
        Open(bits: 0);
        NVAvatar before = new(), after = new();
        AvatarItemManager.SaveAvatar(before);
        var shown = NVAvatar.RandomAvatar();
        var items = Buttons;
        Editor.SetColorPickerStartColor(UndoType.Skin);
        Editor.ChangeSkinColor("#00FF00", false);
        Editor.ChangeSkinColor(shown.SkinColor.ToEngineColor(), true);
        foreach (var kind in (UndoType[])[UndoType.Eyes, UndoType.HairColor, UndoType.ShirtColorMain, UndoType.ShirtColorSecondary,
            UndoType.PantsColorMain, UndoType.PantsColorSecondary, UndoType.Shoe]) Editor.ChangeColor(kind, "#123456", true);
        foreach (var type in Enum.GetValues<AvatarItemManager.ButtonTypes>()) items.First(item => item.Type == type && item.ID == 5).Wear();
        AvatarItemManager.AttachHair(null, true);
        Editor.ShirtGroup[2].IsChecked = true;
        Editor.PantsGroup[0].IsChecked = true;
        Editor.PantsGroup[2].IsChecked = true;
        Editor.ChangeBodyThickness(0.9f, true);
        Editor.ChangePantsThickness(0.2f, true);
        Editor.ChangeBodyThickness(0.1f, false); // only tried
        AvatarItemManager.SaveAvatar(after);
        Assert.Equal((1, 5, 5, 5, 5, 2, 2, 0.9f, 0.2f), (after.Hair, after.Glasses, after.Logo, after.ShirtPattern, after.PantsPattern,
            after.ShirtType, after.PantsType, after.BodyThickness, after.PantsThickness));

        Editor.UndoAllActions();
        AvatarItemManager.SaveAvatar(after);
        Assert.Equal(before.ToString(), after.ToString());
        Editor.UndoAction();
    }

    /// <summary>Small children tap several times.</summary>
    [Fact]
    public void What_was_chosen_twice_is_undone_at_once()
    {
        Open(bits: 0);
        NVAvatar before = new(), after = new();
        AvatarItemManager.SaveAvatar(before);
        var eyes = Scenes.FindAll<ColorRow>().Find(static row => row._kind == UndoType.Eyes)!;
        foreach (var choose in (Action[])[eyes._dots[5].Click, static () => Press(Find(AvatarItemManager.ButtonTypes.Glasses, 2)),
            static () => SyntheticPointer.Click(SyntheticPointer.PlaceOf(Editor.BodyThicknessSlider.Object) + new Vector2(50, 0))])
        {
            for (var taps = 0; taps < 2; taps++) choose();
            AvatarItemManager.SaveAvatar(after);
            Assert.NotEqual(before.ToString(), after.ToString());
            Editor.Undo();
            AvatarItemManager.SaveAvatar(after);
            Assert.Equal(before.ToString(), after.ToString());
        }
    }

    [Fact]
    public void Who_chooses_for_a_long_time_is_not_asked_whether_somebody_is_there()
    {
        Open(bits: 0);
        var eyes = Scenes.FindAll<ColorRow>().Find(static row => row._kind == UndoType.Eyes)!;
        for (var i = 0; i < 20; i++)
        {
            foreach (var isDown in (bool[])[true, false])
                PointerInput.ReportButton(PointerEvent.Mouse, isDown, SyntheticPointer.PlaceOf(eyes._dots[i % 5].Object));
            _play.Stepped.Play(5);
        }
        Assert.False(NavBarManager.Instance!.TimeoutScreen.IsOpen);
    }

    /// <summary>Also under other legwear, which has no width to choose.</summary>
    [Fact]
    public void Each_look_keeps_its_own_width_of_pants()
    {
        Open(bits: 0);
        var after = new NVAvatar();
        AvatarItemManager.LoadAvatar(new() { PantsType = 2, PantsThickness = 0.2f });
        AvatarItemManager.LoadAvatar(new() { PantsType = 1, PantsThickness = 0.7f });
        AvatarItemManager.SaveAvatar(after);
        Assert.Equal((1, 0.7f), (after.PantsType, after.PantsThickness));
    }

    [Fact]
    public void What_is_only_tried_on_is_never_kept()
    {
        Open(bits: 1000);
        NVAvatar before = new(), after = new();
        AvatarItemManager.SaveAvatar(before);
        var (hair, glasses) = (Find(AvatarItemManager.ButtonTypes.Hair, 2), Find(AvatarItemManager.ButtonTypes.Glasses, 5));
        Press(hair);
        Assert.True(Editor.IsWorn(hair.Type, hair.Item));
        Press(glasses);
        Assert.False(Editor.IsWorn(hair.Type, hair.Item));
        Editor.UndoAction();
        Assert.False(Editor.IsWorn(glasses.Type, glasses.Item));
        Press(hair);
        AvatarItemManager.SaveAvatar(after);
        Assert.Equal((before.ToString(), 1000), (after.ToString(), Rewards.BoosterBits));
    }

    [Fact]
    public void A_new_slot_takes_the_new_look_and_leaves_the_others_alone()
    {
        Open(bits: 1000);
        Assert.Equal((AvatarCustomization.Slots, 0, 300, 1750), (Places.Count, Places[0].Price, Places[1].Price, Places[30].Price));
        Editor.ChangeColor(UndoType.Skin, "#FF0000", true);
        Buy(Places[1]);
        _play.Await(() => Places[1].IsPurchased);
        Editor.ChangeColor(UndoType.Skin, "#0000FF", true);
        Press(Places[0]); // back, while the picture of the other is still being taken
        _play.Stepped.Play(1);
        Assert.Equal(700, Rewards.BoosterBits);
        var gallery = JsonRecord.Read<List<NVAvatar>>(Stored(StudentDataKey.AvatarGallery));
        Assert.Equal([(255, 0), (0, 255)], gallery.Select(avatar => (avatar.SkinColor.R, avatar.SkinColor.B)));
        Assert.Equal(255, JsonRecord.Read<NVAvatar>(Stored(StudentDataKey.AvatarData)).SkinColor.R);
    }

    /// <summary>What the cloud holds must outlive a reading of it that went wrong.</summary>
    [Theory, InlineData("[{\"Hair\":"), InlineData("{\"a\":1}"), InlineData("[5]")]
    public void A_gallery_that_cannot_be_read_is_not_written_over(string broken)
    {
        Store(StudentDataKey.AvatarGallery, "[" + JsonRecord.Write(new NVAvatar { Hair = 7 }) + "]");
        using var connection = new Connection(_play.Cloud.Address)
        {
            Replaces = (nameof(StudentDataKey.AvatarGallery), "HTTP/1.1 200 OK\r\nConnection: close\r\n\r\n" + broken),
        };
        CloudDeployment.UseLocal(connection.Address);
        Open(bits: 1000);
        Gallery.TriggerSave();
        _play.Stepped.Play(1);
        RewardFixture.Hub.ChangeActivity("RewardScreen", 1, 0, Language.None, null);
        _play.Await(() => Scenes.Find<AvatarCustomization>() == null);
        Open(bits: 1000);
        Gallery.TriggerSave();
        Gallery.ToggleGallery();
        _play.Stepped.Play(1);
        connection.Replaces = null;
        Assert.Equal(7, (int)Stored(StudentDataKey.AvatarGallery)[0]!["Hair"]!);
        Assert.False(Places[1].Get<PressButton>()!.IsInteractable);
    }

    [Fact]
    public void What_could_not_be_read_at_sign_in_is_read_again_before_anything_is_written()
    {
        Store(StudentDataKey.AvatarGallery, "[" + JsonRecord.Write(new NVAvatar { Hair = 7 }) + "]");
        Store(StudentDataKey.AvatarData, JsonRecord.Write(new NVAvatar { Hair = 7 }));
        Store(StudentDataKey.AvatarPurchases, """{"Hair":[7]}""");
        using var connection = new Connection(_play.Cloud.Address);
        CloudDeployment.UseLocal(connection.Address);
        RewardFixture.Hub.Logout(true, false);
        _play.Await(() => Scenes.Active.Name == "Root");
        SignInWithoutRecords(connection);
        _play.Choose(Product.NVW);
        Assert.False(Session.MaySave(StudentDataKey.AvatarGallery));
        Open(bits: 0);
        Assert.True(Find(AvatarItemManager.ButtonTypes.Hair, 7).IsPurchased);
        Editor.ChangeColor(UndoType.Skin, "#FF0000", true);
        Gallery.TriggerSave();
        _play.Stepped.Play(1);
        var avatar = JsonRecord.Read<List<NVAvatar>>(Stored(StudentDataKey.AvatarGallery)).Single();
        Assert.Equal((7, 255), (avatar.Hair, avatar.SkinColor.R));
    }

    /// <summary>
    /// A new slot begins with the plain figure. Whoever leaves it like that finds it again, and the other looks beside it.
    /// </summary>
    [Fact]
    public void A_new_look_that_was_left_plain_stays_in_its_slot()
    {
        Open(bits: 1000);
        Editor.ChangeColor(UndoType.Skin, "#FF0000", true);
        Buy(Places[1]);
        _play.Await(() => Places[1].IsPurchased);
        _play.Stepped.Play(1);
        RewardFixture.Hub.ChangeActivity("RewardScreen", 1, 0, Language.None, null);
        _play.Await(() => Scenes.Find<AvatarCustomization>() == null);
        Open(bits: 0);
        Gallery.TriggerSave();
        _play.Stepped.Play(1);
        var gallery = JsonRecord.Read<List<NVAvatar>>(Stored(StudentDataKey.AvatarGallery));
        Assert.Equal(255, gallery[0].SkinColor.R);
        Assert.True(gallery[1].IsEqual(new()));
    }

    /// <summary>The drawer is shut, and its machines sleep, when the answer comes.</summary>
    [Fact]
    public void What_is_paid_while_another_drawer_is_open_is_paid_once()
    {
        Open(bits: 1000);
        var (hair, shirt, pants) = (Find(AvatarItemManager.ButtonTypes.Hair, 2), Find(AvatarItemManager.ButtonTypes.PatternShirt, 3),
            Find(AvatarItemManager.ButtonTypes.PatternPants, 3));
        Buy(hair);
        Buy(shirt);
        Press(pants); // the same pattern
        var drawer = hair.Object.GetAbove<ScrollView>()!.Object.Parent!;
        drawer.IsActive = false;
        drawer.IsActive = true;
        Press(hair);
        drawer.IsActive = false;
        _play.Stepped.Play(5);
        drawer.IsActive = true;
        Assert.True(hair.IsPurchased && shirt.IsPurchased && pants.IsPurchased);
        Assert.Equal(1000 - hair.Price - shirt.Price, Rewards.BoosterBits);
    }

    /// <summary>At whatever moment: a student has the item, or the bits.</summary>
    [Theory, InlineData(0), InlineData(1), InlineData(2), InlineData(4), InlineData(8)]
    public void Signing_out_while_something_is_paid_costs_nothing(int frames)
    {
        Open(bits: 1000);
        var (hair, price) = (Find(AvatarItemManager.ButtonTypes.Hair, 2), Find(AvatarItemManager.ButtonTypes.Hair, 2).Price);
        Buy(hair);
        for (var i = 0; i < frames; i++) _play.Stepped.Frame();
        SignInAgain();
        _play.Stepped.Play(2);
        var isKept = Session.AvatarPurchases?.Hair is [2];
        Assert.Equal(isKept ? 1000 - price : 1000, Rewards.BoosterBits);
    }

    /// <summary>Also if it has left the editor before the connection is back. The look before is worn again, as it was last.</summary>
    [Theory, InlineData(false), InlineData(true)]
    public void What_another_machine_has_spent_the_bits_for_is_taken_back(bool hasLeft)
    {
        Rewards.XP = 5000;
        Open(bits: 3000);
        Store(StudentDataKey.StudentData, """{"BoosterBits":10,"XP":5000,"BoughtItems":[{"Kind":"Hair","Id":5,"Price":250}]}""");
        using var connection = new Connection(_play.Cloud.Address) { IsBroken = true };
        CloudDeployment.UseLocal(connection.Address);
        Buy(Find(AvatarItemManager.ButtonTypes.Hair, 5)); // as on the other one
        Buy(Find(AvatarItemManager.ButtonTypes.Hair, 2));
        _play.Await(() => Find(AvatarItemManager.ButtonTypes.Hair, 2).IsPurchased);
        Editor.ChangeColor(UndoType.Skin, "#FF0000", true);
        foreach (var slot in Places[1..3])
        {
            Buy(slot);
            _play.Await(() => slot.IsPurchased);
            Editor.ChangeColor(UndoType.Skin, "#0000FF", true);
            Gallery.TriggerSave();
        }
        if (hasLeft)
        {
            RewardFixture.Hub.ChangeActivity("RewardScreen", 1, 0, Language.None, null);
            _play.Await(() => Scenes.Find<AvatarCustomization>() == null);
        }
        connection.IsBroken = false;
        _play.Await(() => Outbox.Instance.IsEmpty, 60);
        if (hasLeft) Open(bits: 10);
        Assert.Equal((10, false, false, true), (Rewards.BoosterBits, Places[1].IsPurchased || Places[2].IsPurchased,
            Find(AvatarItemManager.ButtonTypes.Hair, 2).IsPurchased, Find(AvatarItemManager.ButtonTypes.Hair, 5).IsPurchased));
        Gallery.TriggerSave();
        _play.Await(() => Outbox.Instance.IsEmpty);
        var worn = JsonRecord.Read<NVAvatar>(Stored(StudentDataKey.AvatarData));
        Assert.Equal((255, 1), (worn.SkinColor.R, worn.Hair));
        Assert.True(JsonRecord.Read<List<NVAvatar>>(Stored(StudentDataKey.AvatarGallery)).Single().IsEqual(worn));
    }

    /// <summary>Also a look that isn't worn any more.</summary>
    [Theory, InlineData(false), InlineData(true)]
    public void No_kept_look_has_what_could_not_be_paid(bool hasLeft)
    {
        Store(StudentDataKey.AvatarGallery, JsonRecord.Write(Enumerable.Range(0, 2).Select(_ => new NVAvatar()).ToList()));
        SignInAgain();
        Open(bits: 3000);
        Store(StudentDataKey.StudentData, """{"BoosterBits":10,"XP":0}""");
        using var connection = new Connection(_play.Cloud.Address) { IsBroken = true };
        CloudDeployment.UseLocal(connection.Address);
        var curls = Find(AvatarItemManager.ButtonTypes.Hair, 2);
        Buy(curls);
        _play.Await(() => curls.IsPurchased);
        Editor.ChangeColor(UndoType.Skin, "#FF0000", true);
        Press(Places[1]); // the other look
        _play.Stepped.Play(1);
        if (hasLeft)
        {
            RewardFixture.Hub.ChangeActivity("RewardScreen", 1, 0, Language.None, null);
            _play.Await(() => Scenes.Find<AvatarCustomization>() == null);
        }
        connection.IsBroken = false;
        _play.Await(() => Outbox.Instance.IsEmpty, 60);
        if (!hasLeft)
        {
            Press(Places[0]);
            _play.Stepped.Play(1);
            Editor.ChangeColor(UndoType.Eyes, "#FF0000", true); // what is changed later is kept, too
            Gallery.TriggerSave();
            _play.Await(() => Outbox.Instance.IsEmpty);
        }
        var looks = JsonRecord.Read<List<NVAvatar>>(Stored(StudentDataKey.AvatarGallery));
        Assert.Equal((1, 255, hasLeft ? 120 : 255), (looks[0].Hair, looks[0].SkinColor.R, looks[0].EyeColor.R));
        Assert.Equal(10, looks[1].Hair);
    }

    /// <summary>The editor begins with what another machine has stored since the sign-in, and what is chosen then is newer.</summary>
    [Fact]
    public void The_newest_look_stays_wherever_it_was_chosen()
    {
        foreach (var key in (StudentDataKey[])[StudentDataKey.AvatarData, StudentDataKey.AvatarGallery])
        {
            var look = JsonRecord.Write(new NVAvatar { SkinColor = new(0, 255, 0) });
            Store(key, key == StudentDataKey.AvatarData ? look : $"[{look}]");
        }
        Open(bits: 0);
        Editor.ChangeColor(UndoType.Eyes, "#0000FF", true);
        Gallery.TriggerSave();
        _play.Stepped.Play(1);
        var avatar = JsonRecord.Read<NVAvatar>(Stored(StudentDataKey.AvatarData));
        Assert.Equal((255, 255), (avatar.SkinColor.G, avatar.EyeColor.B));
        Assert.True(JsonRecord.Read<List<NVAvatar>>(Stored(StudentDataKey.AvatarGallery)).Single().IsEqual(avatar));
    }

    /// <summary>It is the child's at once, whatever becomes of the connection, and wherever it signs in next.</summary>
    [Theory, InlineData(true), InlineData(false)]
    public void What_is_bought_when_the_connection_breaks_is_there_after_the_next_sign_in(bool isStored)
    {
        using var connection = new Connection(_play.Cloud.Address);
        CloudDeployment.UseLocal(connection.Address);
        Open(bits: 1000);
        var hair = Find(AvatarItemManager.ButtonTypes.Hair, 2);
        NetworkHandler.Instance.RequestSucceeded += (_, args) => connection.IsBroken |= isStored
            && args.NetworkRequest is { Method: "PUT" } request
            && request.Url.Contains("/" + nameof(StudentDataKey.StudentData));
        connection.IsBroken = !isStored; // the lower balance, but not the list of what was bought
        Buy(hair, Places[1]);
        Assert.True(hair.IsPurchased && Places[1].IsPurchased);
        var left = 1000 - hair.Price - Places[1].Price;
        _play.Stepped.Play(20);
        RewardFixture.Hub.Logout(true, false);
        _play.Await(() => Scenes.Active.Name == "Root");
        _play.Stepped.Play(60);
        connection.IsBroken = false;
        _play.SignIn();
        _play.Choose(Product.NVW);
        Assert.Equal(left, Rewards.BoosterBits);
        Open(left);
        Assert.True(Places[1].IsPurchased && Find(AvatarItemManager.ButtonTypes.Hair, 2).IsPurchased);
        connection.IsBroken = false;
        _play.Await(() => Outbox.Instance.IsEmpty);
        Assert.Equal(left, (int)Stored(StudentDataKey.StudentData)["BoosterBits"]!);
        Assert.Equal([2], JsonRecord.Read<AvatarPurchases>(Stored(StudentDataKey.AvatarPurchases)).Hair);
        Assert.Equal(2, ((JsonArray)Stored(StudentDataKey.AvatarGallery)).Count);
    }

    [Theory]
    [InlineData("""[null]"""), InlineData("""[{"SkinColor":null}]""")]
    [InlineData("""[{"Hair":-5,"Logo":99999,"ShirtType":-9,"PantsType":77}]""")]
    [InlineData("""[{"BodyThickness":1e39,"PantsThickness":-1e30,"SkinColor":{"R":-400,"G":999999999,"B":0,"A":0}}]""")]
    public void Garbage_in_a_stored_figure_breaks_nothing(string gallery)
    {
        Store(StudentDataKey.AvatarGallery, gallery);
        Store(StudentDataKey.AvatarData, gallery[1..^1]);
        Store(StudentDataKey.AvatarPurchases, """{"Hair":null,"Logo":[-4]}""");
        SignInAgain();
        Open(bits: 1000);
        Editor.ChangeColor(UndoType.Skin, "#FF0000", true);
        Gallery.TriggerSave();
        Gallery.ToggleGallery();
        _play.Stepped.Play(2);
        Assert.Equal(255, JsonRecord.Read<NVAvatar>(Stored(StudentDataKey.AvatarData)).SkinColor.R);
    }

    [Fact]
    public void A_figure_that_cannot_be_read_costs_no_look_of_the_gallery()
    {
        Store(StudentDataKey.AvatarGallery, "[" + JsonRecord.Write(new NVAvatar { Hair = 7 }) + "]");
        Store(StudentDataKey.AvatarData, "[5]");
        SignInAgain();
        Open(bits: 1000);
        Gallery.TriggerSave();
        _play.Stepped.Play(2);
        Assert.Equal(7, (int)Stored(StudentDataKey.AvatarGallery)[0]!["Hair"]!);
    }

    [Fact]
    public void All_slots_can_be_scrolled_to()
    {
        Open(bits: 0);
        Gallery.ToggleGallery();
        _play.Stepped.Play(1);
        Assert.True(Gallery._galleryGrid.GetAbove<ScrollView>() is { IsOn: true, VerticalPosition: 1, VerticalBar.Object.IsActive: true });
    }

    [Fact]
    public void Signing_out_keeps_a_look_that_was_not_saved_yet()
    {
        Open(bits: 0);
        Editor.ChangeColor(UndoType.Skin, "#FF0000", true);
        SignInAgain();
        Assert.Equal(255, StudentFigure.Look.SkinColor.R);
    }

    /// <summary>The second tap would buy a slot that has just come up, or what lies below a gallery that has just closed.</summary>
    [Fact]
    public void A_double_tap_in_the_gallery_buys_nothing()
    {
        Open(bits: 1000);
        var glasses = Find(AvatarItemManager.ButtonTypes.Glasses, 5);
        Tap(Button("glasses"));
        Tap(Button("gallery"));
        Tap(Places[1]);
        _play.Stepped.Play(1);
        Assert.False(Places[1].IsPurchased);
        Tap(Places[0]);
        Tap(glasses);
        _play.Stepped.Play(1);
        Assert.False(glasses.IsPurchased);
        Tap(glasses);
        Tap(glasses);
        _play.Stepped.Play(1);
        Assert.False(glasses.IsPurchased); // it was only tried on
        Tap(glasses);
        _play.Await(() => glasses.IsPurchased);

        var others = Find(AvatarItemManager.ButtonTypes.Glasses, 6);
        var place = SyntheticPointer.PlaceOf(others.Object);
        for (var taps = 0; taps < 15; taps++)
        {
            PointerInput.ReportFingerDown(0, place);
            _play.Stepped.Play(0.1);
            PointerInput.ReportFingerUp(0, place);
            _play.Stepped.Play(0.1);
        }
        Assert.Equal((true, false), (Editor.IsTried(others), others.IsPurchased));

        static PressButton Button(string name) => Scenes.FindAll<PressButton>().Find(button => button.Object.Name == name)!;

        void Tap(Component thing)
        {
            SyntheticPointer.Click(thing.Object);
            _play.Stepped.Play(0.1);
        }
    }

    [Fact]
    public void A_kept_look_is_not_sold_again_before_its_picture_is_there()
    {
        Store(StudentDataKey.AvatarGallery, JsonRecord.Write(Enumerable.Range(2, 4).Select(hair => new NVAvatar { Hair = hair }).ToList()));
        SignInAgain();
        Open(bits: 1000, whenThere: () => Press(Places[3]));
        Assert.Equal(1000, Rewards.BoosterBits);
        Gallery.TriggerSave();
        _play.Stepped.Play(1);
        Assert.Equal(5, (int)Stored(StudentDataKey.AvatarData)["Hair"]!);
    }

    [Fact]
    public void Nobody_has_to_stay_in_the_editor_because_the_gallery_cannot_be_read()
    {
        using var connection = new Connection(_play.Cloud.Address);
        CloudDeployment.UseLocal(connection.Address);
        RewardFixture.Hub.Logout(true, false);
        _play.Await(() => Scenes.Active.Name == "Root");
        SignInWithoutRecords(connection);
        _play.Choose(Product.NVW);
        RewardFixture.Hub.ChangeActivity("AvatarEditor", 1, 0, Language.None, null);
        _play.Await(() => Scenes.Find<AvatarCustomization>() != null);
        connection.IsBroken = true;
        _play.Await(() => Gallery._editorPanel.IsInteractable && RewardFixture.Next.Enabled, 100);
        Assert.Empty(Places);
        SyntheticPointer.Click(RewardFixture.Next.Object);
        _play.Await(() => RewardFixture.Hub.Departure.HasLeft, 8);
    }

    [Fact]
    public void A_new_level_leads_to_the_editor_back_to_the_games_and_on_to_the_next_activity()
    {
        Rewards.OverwriteBoosterBitsAndXP(950, 950, BoosterBitsOperation.AdminOverride);
        _play.Complete(ProgressState.Correct, ProgressState.Correct, ProgressState.Correct);
        _play.Await(() => Scenes.Find<RewardScreen>()!._museumeClickable!.Object.IsActive && RewardFixture.Next.Enabled);
        var (next, bits) = (SessionData.Instance.Activity, Rewards.BoosterBits);
        _play.Stepped.Play(1); // the first taps may be meant for coins
        SyntheticPointer.Click(Scenes.Find<RewardScreen>()!._museumeClickable!.Object);
        _play.Await(() => Scenes.Active.Name == "AvatarEditor" && Scenes.Loaded.Count == 1 && RewardFixture.Next.Enabled);
        _play.Stepped.Play(1);
        SyntheticPointer.Click(RewardFixture.Next.Object);
        _play.Await(() => Scenes.Find<FloatingIsland>() != null && RewardFixture.Next.Enabled);
        SyntheticPointer.Click(RewardFixture.Next.Object);
        _play.Await(() => Scenes.Active.Name == next && Scenes.Loaded.Count == 1);
        Assert.Equal(bits, Rewards.BoosterBits);
        Assert.Empty(ProgressManager.Instance!.RewardedBits);
    }

    [Fact]
    public void Records_keep_their_form()
    {
        Assert.Equal("{R: 128, G: 51, B: 255, A: 255}", NVColor.ToNuvelaColor(new(0.5f, 0.2f, 1)).ToString());
        Assert.Equal(new(1, 0, 0.2f), new NVColor(255, 0, 51).ToEngineColor());
        Assert.StartsWith("""{"SkinColor":{"R":123,"G":100,"B":78,"A":255},"HairColor":{"R":255,"G":255,"B":255,"A":255},""",
            JsonRecord.Write(new NVAvatar()));
        Assert.EndsWith(""","Logo":74,"BodyThickness":0.5,"PantsThickness":1}""", JsonRecord.Write(new NVAvatar()));
        Assert.True(new NVAvatar().IsEqual(new() { BodyThickness = 0.5000001f }));
        Assert.False(new NVAvatar().IsEqual(new() { HatColor2 = new(0, 0, 1) }));
        var copy = new NVAvatar(NVAvatar.RandomAvatar());
        Assert.True(JsonRecord.Read<NVAvatar>(JsonRecord.Write(copy)).IsEqual(copy));

        ItemData[] items = [new() { LevelReq = 2, Price = 10, Name = "b" }, new() { LevelReq = 1, Price = 50, Name = "z" },
            new() { LevelReq = 2, Price = 10, Name = "a" }, new() { LevelReq = 2, Price = 10, Name = "B" },
                new() { LevelReq = 2, Price = 5 }];
        Assert.Equal(["z", "", "B", "a", "b"], items.Order(new ItemSortByLevelThenPriceThenNameAscending()).Select(item => item.Name));
    }

    void Open(int bits, Action? prepare = null, Action? whenThere = null)
    {
        Rewards.BoosterBits = bits;
        Rewards.SaveChanges();
        _play.Stepped.Play(1);
        prepare?.Invoke();
        RewardFixture.Hub.ChangeActivity("AvatarEditor", 1, 0, Language.None, null);
        _play.Await(() => Scenes.Find<AvatarCustomization>() != null && Places.Count == AvatarCustomization.Slots);
        whenThere?.Invoke();
        _play.Stepped.Play(0.5);
    }

    void SignInAgain()
    {
        RewardFixture.Hub.Logout(true, false);
        _play.Await(() => Scenes.Active.Name == "Root");
        _play.SignIn();
        _play.Choose(Product.NVW);
    }

    static StoreButton Find(AvatarItemManager.ButtonTypes type, int id) => Buttons.Find(button => button.Type == type && button.ID == id)!;

    /// <summary>Machines of a hidden drawer sleep.</summary>
    static void Press(Component button)
    {
        for (var above = button.Object; above is not null; above = above.Parent) above.IsActive = true;
        button.Get<StateMachine>()!.Send("Clicked");
    }

    /// <summary>The first press shows the price.</summary>
    void Buy(params Component[] buttons)
    {
        Array.ForEach(buttons, Press);
        _play.Stepped.Play(0.5);
        Array.ForEach(buttons, Press);
    }

    /// <summary>They can be had again once all have been given up.</summary>
    void SignInWithoutRecords(Connection connection)
    {
        RewardFixture.Hub.OnLogin += (_, _) => connection.Replaces = ("studentData/", "no answer");
        NetworkHandler.Instance.RequestFailed += (_, args) =>
        {
            if (args.NetworkRequest.Url.Contains("AvatarPurchases")) connection.Replaces = null;
        };
        _play.SignIn();
        _play.Await(() => connection.Replaces == null, 200);
    }

    void Store(StudentDataKey key, string json)
    {
        CloudCommunication.SetStudentDataJson(key.ToString(), json);
        _play.Stepped.Play(1);
    }

    JsonNode Stored(StudentDataKey key)
    {
        var request = CloudCommunication.GetStudentDataValue<string>(key.ToString());
        _play.Await(() => request.Response != null);
        return JsonNode.Parse(request.Result!)!;
    }
}
