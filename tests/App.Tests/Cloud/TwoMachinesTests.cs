using Manager;
using NV.Activities.JungleHabitat;
using NV.Cloud;
using NV.Cloud.DTO;
using NV.Common;
using NV.Engine;
using NV.FSMActions.Gameplay;
using NV.Managers;
using NV.Network.Cloud.Session;
using NV.Rewards;
using NV.Services;
using NV.Settings;
using Xunit;

namespace NV.App.Tests;

/// <summary>A student who is signed in on two machines, each with a connection of its own.</summary>
public sealed class TwoMachinesTests : IDisposable
{
    const string Hair = "Hair", Coaster = "coaster-", Items = nameof(JungleHabitatDataSerializable.items);

    static readonly ShopItemData Tree = new() { Id = "habitat-tree", Cost = 45 };

    readonly string _folder = Directory.CreateTempSubdirectory("nv-two").FullName;
    readonly LocalCloud _cloud;
    readonly Machine[] _machines;

    public TwoMachinesTests()
    {
        File.WriteAllText(Path.Combine(_folder, "catalogue.json"), CloudFixture.Catalogue);
        _cloud = LocalCloud.Start(new() { DataFolder = Path.Combine(_folder, "services"), ContentFolder = _folder }).GetAwaiter()
            .GetResult();
        _machines = [new(_cloud, _folder, 1), new(_cloud, _folder, 2)];
    }

    public void Dispose()
    {
        foreach (var machine in _machines) machine.Dispose();
        _cloud.DisposeAsync().AsTask().GetAwaiter().GetResult();
        Directory.Delete(_folder, recursive: true);
    }

    [Fact]
    public void What_is_earned_on_both_is_added_up_and_seen_on_both()
    {
        var (first, second) = (_machines[0], _machines[1]);
        first.Earn(580);
        second.Earn(140);
        second.Settle();
        first.Settle();
        second.Settle();
        Assert.Equal((720, 720), (first.Stored().BoosterBits, first.Do(static () => Rewards.XP)));
        Assert.Equal(720, second.Do(static () => Rewards.XP));
    }

    /// <summary>Both write what each has just read, one hears of nothing for a while, and one is ended before it looks again.</summary>
    [Theory, InlineData(true), InlineData(false)]
    public void All_arrives_once_where_records_have_no_versions(bool isProxy)
    {
        foreach (var machine in _machines)
            machine.Connection.Rewrites = [("ETag:", "Gone:"), .. isProxy ? [] : new[] { ("If-None-Match:", "Gone:") }];
        var (first, second) = (_machines[0], _machines[1]);
        foreach (var machine in _machines) machine.Earn(70);
        PlayTogether(60);
        first.Settle();
        second.Settle();
        Assert.Equal((140, 140), (first.Stored().BoosterBits, second.Stored().XP));

        second.Connection.IsBroken = true;
        Assert.True(second.Buy(id: 3, price: 20));
        second.Change(static change => change.Set("Look", 3));
        second.Play(60);
        Assert.True(first.Buy(id: 4, price: 30));
        second.Connection.IsBroken = false;
        foreach (var machine in _machines) machine.Earn(10);
        PlayTogether(60);
        second.Restart();
        first.Settle();
        second.Settle();
        first.Settle();
        Assert.Equal((110, 160), (first.Stored().BoosterBits, first.Stored().XP));
        Assert.Equal([3, 4], first.Listed().Order());
        Assert.Contains("\"Look\":3", first.Read(StudentDataKey.AvatarData));
    }

    /// <summary>Both write at once, and see only later that one of them has written over the other.</summary>
    [Fact]
    public void Where_records_have_no_versions_no_look_is_lost_and_nothing_is_had_unpaid()
    {
        foreach (var machine in _machines) machine.Connection.Rewrites = [("ETag:", "Gone:")];
        var (first, second) = (_machines[0], _machines[1]);
        first.Earn(50);
        first.Hang(place: 2, look: 5);
        Meet();
        first.Hang(place: 0, look: 7);
        second.Hang(place: 1, look: 8);
        Meet();
        Assert.Equal("[7,8,5]", first.Gallery());
        first.Plant(0);
        second.Plant(1);
        Meet();
        Assert.Equal((1, 5), (first.Trees().Length, first.Stored().BoosterBits));

        void Meet()
        {
            PlayTogether(6000);
            foreach (var machine in _machines.Concat(_machines)) machine.Settle();
        }
    }

    [Fact]
    public void The_same_bits_are_spent_once()
    {
        var (first, second) = (_machines[0], _machines[1]);
        first.Earn(100);
        first.Settle();
        second.Earn(0);
        second.Settle();
        second.Connection.IsBroken = true;
        Assert.True(second.Buy(id: 1, price: 70));
        Assert.True(first.Buy(id: 2, price: 60));
        first.Settle();
        second.Connection.IsBroken = false;
        second.Settle();
        Assert.Equal((40, 40), (second.Stored().BoosterBits, second.Do(static () => Rewards.BoosterBits)));
        Assert.Equal([2], second.Do(static () => Purchase.Paid(Hair).ToList()));
        Assert.Equal([2], second.Listed());
    }

    /// <summary>It was bought and put on without a connection. The program ends in the moment in which that turns out to be unpaid.</summary>
    [Fact]
    public void What_could_not_be_paid_is_not_worn_although_the_program_ends_at_the_worst_moment()
    {
        var machine = _machines[0];
        machine.Change(change => change.Set("Look", 1));
        machine.Settle();
        machine.Connection.IsBroken = true;
        machine.Do(static () =>
        {
            Outbox.Instance.Add(new()
            {
                Changes = [RecordChange.To(StudentDataKey.StudentData, new RewardsDataSerializable()).Add("BoosterBits", -70, least: 0)],
                Otherwise = [RecordChange.To(StudentDataKey.AvatarData).Replace("Look", 5, 1)],
            });
            return true;
        });
        machine.Change(change => change.Set("Look", 5));
        machine.Connection.IsBroken = false;
        machine.PlayUntil("could not be made");
        machine.Connection.IsBroken = true;
        machine.Restart();
        machine.Connection.IsBroken = false;
        machine.Settle();
        Assert.Equal("""{"Look":1}""", machine.Read(StudentDataKey.AvatarData));
    }

    /// <summary>The look that is worn, one of a list, a level, and a rider in a text of several parts.</summary>
    [Fact]
    public void An_older_choice_gives_way_to_a_newer_one()
    {
        var (first, second) = (_machines[0], _machines[1]);
        first.Change(change => change.Set("Look", 1).Set("Text", "4|1|1").Set("Level", 5));
        first.Settle();
        second.Connection.IsBroken = true;
        second.Change(change => change.Set("Look", 2, old: 1).SetPart("Text", "4|2|1", 1, old: "4|1|1").Raise("Level", 3));
        first.Change(change => change.Set("Look", 3, old: 1).SetPart("Text", "4|3|1", 1, old: "4|1|1").Raise("Level", 6));
        first.Settle();
        second.Connection.IsBroken = false;
        second.Settle();
        Assert.Equal("""{"Look":3,"Text":"4|3|1","Level":6}""", first.Read(StudentDataKey.AvatarData));
        second.Change(change => change.Set("Look", 4, old: 3).SetPart("Text", "4|3|2", 2, old: "4|3|1").Set("Level", 1, old: 6));
        second.Settle();
        Assert.Equal("""{"Look":4,"Text":"4|3|2","Level":1}""", first.Read(StudentDataKey.AvatarData));
    }

    [Fact]
    public void Games_that_are_open_on_one_are_open_on_both_until_they_are_played_on_one()
    {
        var (first, second) = (_machines[0], _machines[1]);
        first.Earn(1000);
        first.Settle();
        second.Settle();
        Assert.True(second.Do(static () => Rewards.EarnedRewardsVisit));
        second.Do(static () =>
        {
            Rewards.ArrivedAtRewards();
            return true;
        });
        second.Settle();
        first.Settle();
        Assert.False(first.Do(static () => Rewards.EarnedRewardsVisit));
    }

    [Fact]
    public void A_long_time_without_connection_counts_once_although_the_answer_to_it_is_lost()
    {
        var machine = _machines[0];
        machine.Connection.IsBroken = true;
        for (var i = 0; i < 160; i++) machine.Earn(10);
        (machine.Connection.IsBroken, machine.Connection.CutsAnswersTo) = (false, "PUT ");
        machine.Play(600);
        machine.Connection.CutsAnswersTo = null;
        machine.Settle();
        Assert.Equal(1600, machine.Stored().XP);
    }

    /// <summary>Each bit that comes was earned, each that goes has its thing, and each thing its price.</summary>
    [Theory, InlineData(1), InlineData(2), InlineData(3), InlineData(4, false), InlineData(6, false)]
    public void Whatever_happens_the_account_book_is_right(int seed, bool hasVersions = true)
    {
        if (!hasVersions)
            foreach (var machine in _machines) machine.Connection.Rewrites = [("ETag:", "Gone:")];
        var luck = new Random(seed);
        var (earned, activities) = (0, 0);
        for (var step = 0; step < 300; step++)
        {
            var machine = _machines[luck.Next(2)];
            switch (luck.Next(16))
            {
                case < 4:
                    var amount = luck.Next(1, 12) * 10;
                    machine.Earn(amount);
                    earned += amount;
                    activities++;
                    break;
                case < 9: 
                    var thing = luck.Next(1, 400);
                    machine.Buy(thing, price: 10 + thing % 8 * 10);
                    break;
                case 10: machine.Connection.IsBroken = luck.Next(2) == 0; break;
                case 11: machine.Connection.CutsAnswers = luck.Next(3) == 0; break;
                case 9 or 12: machine.Build(luck.Next(5), luck.Next(1, 9)); break;
                case 13: machine.Plant(luck.Next(4)); break;
                case 14: machine.MoveOrSellTree(luck); break;
                default: machine.Restart(); break;
            }
            var frames = luck.Next(4) == 0 ? luck.Next(400) : luck.Next(6);
            if (hasVersions) machine.Play(frames);
            else PlayTogether(frames); // nobody stands still between reading and writing
        }
        foreach (var machine in _machines) machine.Connection.IsBroken = machine.Connection.CutsAnswers = false;
        foreach (var machine in _machines) machine.Restart();
        if (!hasVersions) PlayTogether(6000);
        foreach (var machine in _machines.Concat(_machines)) machine.Settle(); // the second time to see what the other had

        var record = _machines[0].Stored();
        var things = record.BoughtItems!;
        Assert.Equal(earned, record.XP);
        Assert.InRange(record.BoosterBits, 0, earned);
        Assert.Equal(earned - record.BoosterBits, things.Sum(thing => thing.Price));
        Assert.Subset(_machines[0].Listed().ToHashSet(), things.Where(thing => thing.Kind == Hair).Select(thing => thing.Id)
            .ToHashSet()); // which lists what was ever bought
        Assert.Equal(things.Length, things.DistinctBy(thing => (thing.Kind, thing.Id)).Count());
        Assert.Equal(things.Count(thing => thing.Kind == Tree.Id), _machines[0].Trees().Length);
        var pieces = things.Where(thing => thing.Kind.StartsWith(Coaster, StringComparison.Ordinal)).OrderBy(thing => thing.Kind)
            .Select(thing => (thing.Kind, thing.Id));
        foreach (var machine in _machines) Assert.Equal(pieces, machine.Do(Machine.Pieces));
        Assert.Equal(activities, _cloud.Arrived(ArrivalKind.Report).Count);
        foreach (var machine in _machines) Assert.Equal(record.BoosterBits, machine.Do(static () => Rewards.BoosterBits));
    }

    static RewardsData Rewards => Singleton<RewardsData>.Instance;

    void PlayTogether(int frames)
    {
        for (; frames > 0; frames--)
            foreach (var machine in _machines) machine.Play(1);
    }

    sealed class Machine : IDisposable
    {
        readonly RunOptions _options;
        SteppedRun _stepped = null!;

        public Machine(LocalCloud cloud, string folder, int number)
        {
            Connection = new(cloud.Address);
            _options = new() { DataFolder = Path.Combine(folder, $"{number}"), ContentFolder = folder, Seed = number };
            Start();
        }

        public Connection Connection { get; }

        public void Dispose()
        {
            _stepped.Dispose();
            Connection.Dispose();
        }

        public T Do<T>(Func<T> action)
        {
            using (_stepped.Run.Enter()) return action();
        }

        public void Play(int frames)
        {
            using var entered = _stepped.Run.Enter();
            for (; frames > 0; frames--) _stepped.Frame();
        }

        /// <summary>Plays until the log says this.</summary>
        public void PlayUntil(string logged)
        {
            using var entered = _stepped.Run.Enter();
            var isLogged = false;
            Log.Written += line => isLogged |= line.Message.Contains(logged);
            Assert.True(_stepped.PlayUntil(() => isLogged, 60));
        }

        /// <summary>Ends the program in the middle of whatever it does, and signs the student in again.</summary>
        public void Restart()
        {
            _stepped.Dispose();
            Start();
        }

        public void Earn(int bits) => Do(() =>
        {
            ActivityPlay.Begin();
            Answers.Instance.Reset();
            Rewards.AddNewBoosterBits(bits, BoosterBitsOperation.ActivityCompleted);
            Outbox.Instance.Complete(Rewards.TakeUnsaved());
            return Outbox.Instance.Send(Outbox.Instance.TakeReport(), sessionComplete: true, isAwaited: false);
        });

        public bool Buy(int id, int price) => Do(() =>
        {
            if (Purchase.Make(Hair, id, price) is not { } payment) return false;
            Outbox.Instance.Change(RecordChange.To(StudentDataKey.AvatarPurchases, new AvatarPurchases()).Include(Hair, id), payment);
            return true;
        });

        /// <summary>Puts a piece into the coaster. What lay there is sold for its price.</summary>
        public void Build(int place, int piece) => Do(() =>
        {
            var layout = Layout();
            var refund = layout[place] * 10;
            if (layout[place] == piece) return null;
            layout[place] = piece;
            return Rewards.BuyTrack(new() { Kind = $"{Coaster}{place + 1}", Id = piece, Price = piece * 10 }, refund,
                string.Join(',', layout) + "|0|0");
        });

        /// <summary>What lies in the coaster, with its places.</summary>
        public static IEnumerable<(string, int)> Pieces() =>
            Layout().Select((piece, place) => ($"{Coaster}{place + 1}", piece)).Where(static entry => entry.piece != 0).ToList();

        public void Change(Func<RecordChange, RecordChange> change) => Do(() =>
        {
            Outbox.Instance.Change(change(RecordChange.To(StudentDataKey.AvatarData)));
            return true;
        });

        public void Hang(int place, int look) => Do(() =>
        {
            Outbox.Instance.Change(RecordChange.To(StudentDataKey.AvatarGallery, new[] { 0, 0, 0 }).SetItem(place, look, old: 0));
            return true;
        });

        public string Gallery() => Read<System.Text.Json.Nodes.JsonArray>(StudentDataKey.AvatarGallery).ToJsonString();

        public string Read(StudentDataKey key) => Read<System.Text.Json.Nodes.JsonObject>(key).ToJsonString();

        public void Plant(int column) => Do(() =>
            Purchase.Make(Tree, Island().Put(Items, new Item { itemID = Tree.Id, xPosition = column })));

        public void MoveOrSellTree(Random luck)
        {
            if (Connection.IsBroken || Connection.CutsAnswers || Trees() is not { Length: > 0 } trees) return;
            var tree = trees[luck.Next(trees.Length)];
            var isSold = luck.Next(2) == 0;
            Connection.IsBroken = luck.Next(2) == 0;
            Do(() =>
            {
                var change = Island().Take(Items, tree);
                if (isSold) Purchase.Undo(Tree, change);
                else Outbox.Instance.Change(change.Append(Items, new Item { itemID = Tree.Id, xPosition = luck.Next(4), zPosition = 1 }));
                return true;
            });
        }

        /// <summary>Waits until all has arrived, and the present state is known.</summary>
        public void Settle()
        {
            using var entered = _stepped.Run.Enter();
            Outbox.Instance.SendAll();
            Assert.True(_stepped.PlayUntil(static () => Outbox.Instance.IsEmpty, 120), "something is never sent");
            Rewards.SaveChanges();
            _stepped.Play(1);
        }

        public RewardsDataSerializable Stored() => Read<RewardsDataSerializable>(StudentDataKey.StudentData);
        public int[] Listed() => Read<AvatarPurchases>(StudentDataKey.AvatarPurchases).Hair;

        public Item[] Trees() => Read<JungleHabitatDataSerializable>(StudentDataKey.MonkeyBusiness)?.items ?? [];

        static int[] Layout() => [.. (Rewards.NibbitCoasterSaveData ?? "0,0,0,0,0|0|0").Split('|')[0].Split(',').Select(int.Parse)];
        static RecordChange Island() => RecordChange.To(StudentDataKey.MonkeyBusiness, new JungleHabitatDataSerializable());

        T Read<T>(StudentDataKey key)
        {
            using var entered = _stepped.Run.Enter();
            var request = CloudCommunication.GetStudentDataValue<T>(key.ToString());
            Assert.True(_stepped.PlayUntil(request.IsComplete, 60));
            return request.Result!;
        }

        void Start()
        {
            _stepped = new(_options with { Time = new SteppedTime() });
            var (isBroken, cuts) = (Connection.IsBroken, Connection.CutsAnswers);
            Connection.IsBroken = Connection.CutsAnswers = false;
            CloudDeployment.UseLocal(Connection.Address);
            EnginePreferencesProvider.Instance.SetString(PreferenceKeys.CloudSiteCode, "SCHOOL1");
            Scenes.Create("Test").Add(new("Managers") { new GlobalEventManager(), new NetworkRequestManager() });
            var isIn = false;
            NetworkRequestManager.Instance!.HandleRequest(SignIn());
            Assert.True(_stepped.PlayUntil(() => isIn, 60));
            Assert.NotEqual("", SessionData.Instance.StudentId);
            (Connection.IsBroken, Connection.CutsAnswers) = (isBroken, cuts);

            IEnumerator<Wait> SignIn()
            {
                yield return CloudCommunication.Authenticate("emma", "sun");
                for (var steps = LoginHelper.SetStudentData(LoginType.Manual); steps.MoveNext();) yield return steps.Current;
                SessionData.Instance.SessionActive = isIn = true;
            }
        }
    }
}
