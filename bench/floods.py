#!/usr/bin/env python3
"""Floods a server of its own on this machine, and prints what it takes and how long an honest reader waits: in the
three seconds before, and during the flood.

    bench/floods.py build/tools/backend/rizidi-server [part of a flood's name]

Each flood is bounded in requests and in time."""
import http.client, json, multiprocessing, os, socket, subprocess, sys, tempfile, threading, time

PORT, PATIENCE = 8799, 20  # seconds for each wave of requests
PHOTO = "A" * 119_000


def ask(method, path, value=None, token="", query="", timeout=60):
    line = http.client.HTTPConnection("127.0.0.1", PORT, timeout=timeout)
    where = path + (".json?auth=" + token + query if not path.startswith("/v1/") else "?key=k")
    line.request(method, where, None if value is None else json.dumps(value))
    answer = line.getresponse()
    body = answer.read()
    line.close()
    return answer.status, body


def account(operation, nick):
    """Its id and token."""
    mail = {"email": nick + "@example.org", "password": "secret of " + nick}
    found = json.loads(ask("POST", "/v1/accounts:" + operation, mail)[1])
    return found["localId"], found["idToken"]


def player(nick):
    uid, token = account("signUp", nick)
    ask("PUT", "/logins/" + nick, {"uid": uid}, token)
    ask("PUT", "/profiles/" + uid, {"name": nick}, token)
    return uid, token


def pair(eve, bob):
    return "/dms/" + "_".join(sorted([eve[0], bob[0]]))


class Server:
    def __init__(self, folder):
        self.file = folder + "/log"
        self.start()

    def start(self):
        command = [sys.argv[1], "--port", str(PORT), "--file", self.file]
        self.process = subprocess.Popen(command, stdin=subprocess.PIPE, stdout=subprocess.PIPE)
        self.process.stdout.readline()

    def stop(self):
        self.process.stdin.write(b"quit\n")
        self.process.stdin.close()
        self.process.wait(60)

    def memory(self, kind):
        with open(f"/proc/{self.process.pid}/status") as status:
            return next(int(line.split()[1]) // 1024 for line in status if line.startswith(kind))


def read(paths, token, until, longest):
    while time.time() < until.value:
        for path, query in paths:
            began = time.time()
            try:
                ask("GET", path, token=token, query=query)
            except OSError:
                pass  # an answer that never comes counts with its time
            longest.value = max(longest.value, time.time() - began)
        time.sleep(0.02)


class Reader:
    """An honest player, in a process of its own."""
    def __init__(self, bob, seconds):
        week = (int(time.time()) - 345600) // 604800
        paths = [("/lobby", '&orderBy="$key"&limitToLast=60'), (f"/challenge/{week}", ""),
                 (f"/requests/{bob[0]}", ""), ("/leaderboard", '&orderBy="score"&limitToLast=50'),
                 ("/publicPacks", ""), ("/mkt/cos", ""), ("/mkt/stats", ""), ("/dms/ann_" + bob[0], "")]
        self.until, self.longest = (multiprocessing.Value("d", x) for x in (time.time() + seconds, 0))
        self.process = multiprocessing.Process(target=read, args=(paths, bob[1], self.until, self.longest))
        self.process.start()

    def wait(self, seconds=0):
        if seconds: self.until.value = time.time() + seconds
        self.process.join()
        return self.longest.value


def many(threads, count, work):
    """Calls `work` with 0 to `count`, and answers how many of them the server took."""
    end, taken, numbers, lock = time.time() + PATIENCE, [], iter(range(count)), threading.Lock()

    def run():
        while time.time() < end:
            with lock:
                number = next(numbers, None)
            if number is None:
                return
            try:
                taken.append(work(number) == 200)
            except OSError:
                pass

    all = [threading.Thread(target=run) for _ in range(threads)]
    for thread in all: thread.start()
    for thread in all: thread.join()
    return sum(taken)


def hold(count, request):
    """Connections that ask, and take nothing of the answer."""
    lines = []
    for _ in range(count):
        line = socket.socket()
        line.setsockopt(socket.SOL_SOCKET, socket.SO_RCVBUF, 4096)
        line.settimeout(5)
        try:
            line.connect(("127.0.0.1", PORT))
            line.sendall(request)
            lines.append(line)
        except OSError:
            line.close()
    time.sleep(5)
    for line in lines: line.close()
    return len(lines)


def get(path, token):
    return f"GET {path}.json?auth={token} HTTP/1.1\r\n\r\n".encode()


def records(eve, bob):
    week = (int(time.time()) - 345600) // 604800
    places = [f"/leaderboard/{eve[0]}", f"/challenge/{week}/{eve[0]}", f"/requests/{bob[0]}/{eve[0]}"]
    for place in places:
        ask("PUT", place, {"name": "eve", "ownerUid": eve[0], "score": 1}, eve[1])
        ask("PUT", place, {"name": "eve", "score": 1}, eve[1])
        ask("PUT", place, {"name": "eve"}, eve[1])
    more = {"name": "eve", "ownerUid": eve[0], "score": 1}
    return many(12, 4800, lambda i: ask("PATCH", places[i % 3], {**more, f"x{i}": "x" * 3800}, eve[1])[0])


def packs(eve, bob):
    nobodies = [json.loads(ask("POST", "/v1/accounts:signUp", {})[1]) for _ in range(12)] + [
        {"localId": eve[0], "idToken": eve[1]}]
    artists = [{"nick": f"{i:03}" + "x" * 90, "price": 5} for i in range(480)]

    def publish(i):
        who = nobodies[i % 13]
        pack = {"name": f"p{i}", "author": "x", "ownerUid": who["localId"], "artists": artists}
        return ask("POST", "/publicPacks", pack, who["idToken"])[0]

    taken = 0
    for _ in range(2):  # an account speaks thirty times in half a minute
        taken += many(12, 325, publish)
        time.sleep(16)
    return taken


def rows(eve, bob):
    def write(i):
        return ask("PATCH", "/", {f"mkt/port/{eve[0]}/c{i}x{j}": 1 for j in range(100)}, eve[1])[0]
    return 100 * many(12, 2000, write)


def chunks(eve, bob):
    for i in range(1, 81):
        ask("PUT", f"/cloudSaveData/{eve[0]}/slot1/g1/c{i}", "A" * 520_000, eve[1])
    return hold(12, get(f"/cloudSaveData/{eve[0]}", eve[1]))


def photos(eve, bob):
    for who in (eve, bob):
        for i in range(28):
            ask("POST", pair(eve, bob), {"uid": who[0], "text": "", "img": PHOTO}, who[1])
    return hold(250, get(pair(eve, bob), eve[1]))


def talks(eve, bob):
    for who in (eve, bob):
        for i in range(28):
            ask("POST", pair(eve, bob), {"uid": who[0], "text": "", "img": PHOTO}, who[1])
    return many(250, 5000, lambda i: ask("GET", pair(eve, bob), token=eve[1])[0])


def again(path, query=""):
    """Reads it on all connections that the server has."""
    def flood(eve, bob):
        return many(250, 20_000, lambda i: ask("GET", path(eve, bob), token=eve[1], query=query)[0])
    return flood


def part(eve, bob):
    path = f"/cloudSaveData/{eve[0]}/slot1/g1/c1"
    ask("PUT", path, "A" * 520_000, eve[1])
    return again(lambda eve, bob: path)(eve, bob)


def shared(eve, bob):
    artists = [{"nick": f"{i:03}" + "x" * 90, "price": 5} for i in range(490)]
    for who in [eve, bob] + [player(f"eve{i}") for i in range(2)]:
        for i in range(5):
            pack = {"name": f"p{i}", "author": "x", "ownerUid": who[0], "artists": artists}
            ask("POST", "/publicPacks", pack, who[1])
    nobody = json.loads(ask("POST", "/v1/accounts:signUp", {})[1])
    return again(lambda eve, bob: "/publicPacks")((nobody["localId"], nobody["idToken"]), bob)


def saves(eve, bob):
    """Six players fill their clouds, and send all of it once more: the server writes its file anew."""
    six = [player(f"eve{i}") for i in range(6)]
    def send(i):
        uid, token = six[i % 6]
        part = i // 6 % 160
        return ask("PUT", f"/cloudSaveData/{uid}/slot{part // 80 + 1}/g1/c{part % 80 + 1}", "A" * 520_000, token)[0]
    return many(6, 2400, send)


def longTalk(eve, bob):
    key = "-{:019}".format
    return {"db" + pair(eve, bob): {key(i): {"uid": eve[0], "text": "x", "ts": i} for i in range(170_000)}}


def traders(eve, bob):
    stats = {f"u{i:05}": {"nick": f"n{i:05}", "gains": i / 7, "divs": i, "co": "c", "tid": "t"} for i in range(10_000)}
    return {"db/mkt/stats": stats}


def lists(eve, bob):
    return many(12, 240, lambda i: 200 if ask("PUT", "/cloudSaveData/x", [{}] * 130_000)[0] < 500 else 0)


def passwords(eve, bob):
    def guess(i):
        mail = {"email": f"{i}" + "x" * 9000 + "@example.org", "password": "12345678"}
        return 200 if b"CREDENTIALS" in ask("POST", "/v1/accounts:signInWithPassword", mail)[1] else 0
    return many(32, 5000, guess)


def bodies(eve, bob):
    head = b"PUT /lobby.json HTTP/1.1\r\nContent-Length: 1048576\r\n\r\n"
    return hold(250, head + b"x" * 1_000_000)


FLOODS = {
    "records that others read": (records, "requests written"),
    "packs": (packs, "published"),
    "packs, read by a nameless account": (shared, "answers"),
    "rows of a portfolio": (rows, "written"),
    "a whole save in the cloud": (chunks, "connections"),
    "one part of a save, again and again": (part, "answers"),
    "saves until the file is written anew": (saves, "parts"),
    "a conversation full of photos": (photos, "connections"),
    "the same, read again and again": (talks, "answers"),
    "170,000 short messages by their time": (again(pair, '&orderBy="ts"&limitToLast=80'), "answers", longTalk),
    "10,000 traders": (again(lambda eve, bob: "/mkt/stats"), "answers", traders),
    "requests that never end": (bodies, "connections"),
    "empty lists without an account": (lists, "requests answered"),
    "passwords for nobody": (passwords, "tried")}


def main():
    print("| flood | taken | memory before, MB | at most | wait at rest, s | longest wait, s | load |")
    print("|---|---:|---:|---:|---:|---:|---:|")
    for name, (flood, what, *before) in FLOODS.items():
        if len(sys.argv) > 2 and sys.argv[2] not in name:
            continue
        with tempfile.TemporaryDirectory() as folder:
            server = Server(folder)
            try:
                eve, bob = player("eve"), player("bob")
                for there in before:  # what would take players a long time to write
                    server.stop()
                    with open(server.file, "a") as log:
                        log.write(json.dumps(list(there(eve, bob).items())) + "\n")
                    server.start()
                    eve, bob = (account("signInWithPassword", nick) for nick in ("eve", "bob"))
                memory, rest = server.memory("VmRSS"), Reader(bob, 3).wait()
                reader = Reader(bob, 300)
                taken = flood(eve, bob)
                print(f"| {name} | {taken} {what} | {memory} | {server.memory('VmHWM')} | {rest:.2f} | "
                      f"{reader.wait(2):.2f} | {os.getloadavg()[0]:.0f} |", flush=True)
            finally:
                server.stop()


main()
